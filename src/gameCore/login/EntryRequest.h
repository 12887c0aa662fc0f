#pragma once

#include <functional>
#include <string>

#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/dialogs/Waitting.h"

namespace tyrsk {

/// The key of the waiting sign (see Waitting) while the player enters the game. The sign is shown twice. First, from
/// the press on the enter button until the list of roles arrives. Then, from the choice of a role until this role is on
/// a map. A change of server shows it too, also until the role is on a map.
inline constexpr char kWaitEntry[] = "#waitConnectGameChannel";

/// Waits for the server's next reply while the player enters the game. If the player cancels, returns to the login
/// scene's main panel and drops the connections, so that a late reply has no effect.
void AwaitEntry();

/// Sends one of the requests that take the player into the game. In `onAnswer`, the caller sends the next request or
/// ends the wait.
template <DataObject Reply, class Request>
void AskToEnter(const Request& request, const Tracked* owner, std::function<void(const Reply&)> onAnswer,
                std::function<void(const std::string& reason)> onFailure) {
    const auto onReply = [onAnswer = std::move(onAnswer), onFailure = std::move(onFailure)](const Reply* reply) {
        if (reply && reply->dw_error_code == 0) return onAnswer(*reply);
        Waitting::End(kWaitEntry);
        onFailure(reply ? StringConfig::GetValue("E_SelectRole", reply->dw_error_code)
                        : StringConfig::GetValue("Login_BadReply"));
    };
    // If the connection is already lost, do not wait: its listeners will be notified.
    if (NetManager::Request<Reply>(request, owner, onReply)) AwaitEntry();
}

}  // namespace tyrsk
