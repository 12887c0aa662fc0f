#pragma once

#include <functional>

#include "Zevrin.CoreModule/Network/NetClient.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

struct NET_SIC_create_role;
struct NET_SIS_enum_role;
struct tagSimRole;

/// What the wizard and the role screen both ask of the game server. Each shows its own failures, and an answer that
/// comes after `owner` has gone is dropped.
namespace RoleRequests {

/// Without a list there is nothing to show, so that a failure leads back to the login scene's main panel.
void List(const Tracked* owner, std::function<void(const NET_SIS_enum_role&)> onList);
/// Enters the game with the new role.
void Create(const Tracked* owner, const NET_SIC_create_role& request);
/// Null asks the player to choose a role.
void StartGame(const tagSimRole* role);
/// Requests the list again if the refused role is not on it, because the role has only just been created.
void OnEntryRefused();
/// The box's button starts the login scene again.
void ShowConnectionLost(NetClient::ErrorCode ec);

}  // namespace RoleRequests

}  // namespace tyrsk
