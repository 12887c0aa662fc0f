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

/// The conditions in an item's template for the role that uses the item.
namespace ItemUseRules {

/// Returns nothing when the role may use the item. Otherwise returns the tip with the reason, which may be empty.
std::optional<std::string_view> Check(const config::ItemTmpl& tmpl, const BaseRoleSync& role, bool isPlayerRole);

/// Returns the tip for an unmet condition on this attribute.
std::string_view AttributeRefusal(int32_t attType);

}  // namespace ItemUseRules
}  // namespace tyrsk
