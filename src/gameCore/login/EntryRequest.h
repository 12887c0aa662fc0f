#pragma once

#include <functional>
#include <string>

#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/dialogs/Waitting.h"

namespace tyrsk {

/// Pending on the whole way into the game, from the enter button to the list of roles and from the choice of one, or a
/// change of server, to the player's arrival on a map.
inline constexpr char kWaitEntry[] = "#waitConnectGameChannel";

/// Begins the wait for the next word on that way. A player who gives it up is back at the login scene's main panel, and
/// the connections are dropped, so that nothing late counts.
void AwaitEntry();

/// One question of the way. After `onAnswer` the wait goes on with the next one, or is ended by the caller.
template <DataObject Reply, class Request>
void AskToEnter(const Request& request, const Tracked* owner, std::function<void(const Reply&)> onAnswer,
                std::function<void(const std::string& reason)> onFailure) {
    const auto onReply = [onAnswer = std::move(onAnswer), onFailure = std::move(onFailure)](const Reply* reply) {
        if (reply && reply->dw_error_code == 0) return onAnswer(*reply);
        Waitting::End(kWaitEntry);
        onFailure(reply ? StringConfig::GetValue("E_SelectRole", reply->dw_error_code)
                        : StringConfig::GetValue("Login_BadReply"));
    };
    // Should the connection be lost already, its listeners are about to hear of it.
    if (NetManager::Request<Reply>(request, owner, onReply)) AwaitEntry();
}

}  // namespace tyrsk
