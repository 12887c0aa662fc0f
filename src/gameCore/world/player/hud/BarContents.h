#pragma once

#include <cstdint>
#include <vector>

namespace config {
struct ItemTmpl;
}

// Finds out what the skill bar may contain.

namespace tyrsk {

bool IsElixir(const config::ItemTmpl* tmpl);
/// Whether the item is a talisman, which is used like a skill.
bool IsTalisman(const config::ItemTmpl* tmpl);

/// Returns the short ids of the role's learnt skills with that `skillLabel`, in list order, without the passive ones.
/// Role id 0 is the controlled unit.
std::vector<int32_t> BarSkillsOf(int32_t roleId, int32_t skillLabel);

}  // namespace tyrsk
