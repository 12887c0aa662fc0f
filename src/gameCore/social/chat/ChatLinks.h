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
///     500000000007        the tooltip of the item with that serial
///     100002              the record of that pet or role
///     pos:1001-15,12      walks there
///     team                asks to join the sender's team
///     openui:ShopView:2   opens a view, with or without a parameter; in a player's line only an everyday one
///     roleID:100002       the information on one of the player's roles
namespace ChatLinks {

/// Item serials lie above this, and the ids of pets and roles do not.
inline constexpr int64_t kLastRoleId = 500'000'000'000;

/// The tags of a link that reads "[name]".
std::string Write(std::string_view id, std::string_view name);
/// To an item, a pet or a role, with a blank on either side.
std::string ToObject(int64_t id, std::string_view name);
/// To where the player stands; empty when that is nowhere.
std::string ToPlayerPosition();

/// Anyone can type a link, so an id that makes no sense does nothing.
void Follow(std::string_view id, const ChatMsg& line, Vec2 screenPoint);

}  // namespace ChatLinks
}  // namespace tyrsk
