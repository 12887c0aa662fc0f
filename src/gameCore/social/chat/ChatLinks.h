#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class ChatMsg;

/// The links in chat lines. The id decides what a click does:
///
///     500000000007        shows the tooltip of the item with this serial
///     100002              shows the record of this pet or role
///     pos:1001-15,12      walks to this position
///     team                asks to join the sender's team
///     openui:ShopView:2   opens a view, with or without a parameter; a player's line can only open everyday views
///     roleID:100002       shows the information about one of the player's roles
namespace ChatLinks {

/// Item serials are greater than this number. The ids of pets and roles are not.
inline constexpr int64_t kLastRoleId = 500'000'000'000;

/// Returns a link with the text "[name]".
std::string Write(std::string_view id, std::string_view name);
/// Returns a link to an item, a pet or a role, with a space on each side.
std::string ToObject(int64_t id, std::string_view name);
/// Returns a link to the player's position, or an empty text when the player is not on a map.
std::string ToPlayerPosition();

/// Handles a click on a link. Ignores an invalid id, because players can type any link.
void Follow(std::string_view id, const ChatMsg& line, Vec2 screenPoint);

}  // namespace ChatLinks
}  // namespace tyrsk
