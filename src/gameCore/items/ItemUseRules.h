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

/// What an item's template demands of the role that uses it.
namespace ItemUseRules {

/// Nothing when the role may use the item; otherwise the tip that says why not, which may be empty.
std::optional<std::string_view> Check(const config::ItemTmpl& tmpl, const BaseRoleSync& role, bool isPlayerRole);

/// The tip for a condition on this attribute that is not met.
std::string_view AttributeRefusal(int32_t attType);

}  // namespace ItemUseRules
}  // namespace tyrsk
