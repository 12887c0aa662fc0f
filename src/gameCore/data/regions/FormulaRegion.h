#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

/// The production formulas that the player's family has unlocked.
class FormulaRegion {
public:
    void InitFormulas(std::span<const int32_t> ids) { formulas.assign(ids.begin(), ids.end()); }
    void AddFormula(int32_t id);
    bool HaveActiveFormula(int32_t id) const;

private:
    std::vector<int32_t> formulas;
};

}  // namespace tyrsk
