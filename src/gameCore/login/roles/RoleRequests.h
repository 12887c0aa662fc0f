#pragma once

#include <functional>

#include "Zevrin.CoreModule/Network/NetClient.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

struct NET_SIC_create_role;
struct NET_SIS_enum_role;
struct tagSimRole;

/// The requests that both the wizard and the role screen send to the game server. They show their own failures, and
/// ignore a reply that arrives after `owner` has been destroyed.
namespace RoleRequests {

/// Requests the role list. A failure leads back to the login scene's main panel.
void List(const Tracked* owner, std::function<void(const NET_SIS_enum_role&)> onList);
/// Creates the role and enters the game with it.
void Create(const Tracked* owner, const NET_SIC_create_role& request);
/// Enters the game with the role. If `role` is null, shows a message that the player must choose a role.
void StartGame(const tagSimRole* role);
/// Requests the role list again if the refused role has just been created, because the list does not have it yet.
void OnEntryRefused();
/// Shows a message box whose button loads the login scene again.
void ShowConnectionLost(NetClient::ErrorCode ec);

}  // namespace RoleRequests

}  // namespace tyrsk
