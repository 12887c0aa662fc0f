/*
 * Appends a formula id only after a linear search has shown that it is not listed.
 */
#include "gameCore/data/regions/FormulaRegion.h"

#include <algorithm>

namespace tyrsk {

void FormulaRegion::AddFormula(int32_t id) {
    if (!HaveActiveFormula(id)) formulas.push_back(id);
}

bool FormulaRegion::HaveActiveFormula(int32_t id) const {
    return std::ranges::find(formulas, id) != formulas.end();
}

}  // namespace tyrsk
