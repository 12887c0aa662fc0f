#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "gameBase/Prelude.h"

namespace config {
struct ItemTmpl;
}

namespace tyrsk {

struct BaseRoleSync;

/// Checks whether a role may use an item: `canUseType` and `useItemConditions` of its template, and whether a pill
/// still gives experience. The server checks the level, the sex and the profession.
namespace ItemUseRules {

/// Returns nothing when the role meets these conditions. Otherwise returns the tip with the reason, which may be empty.
std::optional<std::string_view> Check(const config::ItemTmpl& tmpl, const BaseRoleSync& role, bool isPlayerRole);

/// Returns the tip for an unmet condition on this attribute.
std::string_view AttributeRefusal(int32_t attType);

}  // namespace ItemUseRules
}  // namespace tyrsk
