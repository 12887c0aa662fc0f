#pragma once

#include <functional>
#include <string>

#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/dialogs/Waitting.h"

namespace tyrsk {

/// Pending on the whole way into the game, from the enter button to the list of roles and from the choice of one, or a
/// change of server, to the order to go to a map. Whoever gives the way up drops its connections, so that nothing late
/// counts.
inline constexpr char kWaitEntry[] = "#waitConnectGameChannel";

using EntryFailure = std::function<void(const std::string& reason)>;

/// One question of the way. After `onAnswer` the wait goes on with the next one, or is ended by the caller. Silence is
/// a failure like any other, unless it has a way out of its own.
template <DataObject Reply, class Request>
void AskToEnter(const Request& request, const Tracked* owner, std::function<void(const Reply&)> onAnswer,
                EntryFailure onFailure, EntryFailure onSilence = {}) {
    const auto onReply = [onAnswer = std::move(onAnswer), onFailure](const Reply* reply) {
        Waitting::Renew(kWaitEntry);
        if (reply && reply->dw_error_code == 0) return onAnswer(*reply);
        Waitting::End(kWaitEntry);
        onFailure(reply ? StringConfig::GetValue("E_SelectRole", reply->dw_error_code)
                        : StringConfig::GetValue("Login_BadReply"));
    };
    // Should the connection be lost already, its listeners are about to hear of it.
    if (!NetManager::Request<Reply>(request, owner, onReply)) return;
    Waitting::ForAnswer(kWaitEntry, {owner, [giveUp = onSilence ? std::move(onSilence) : std::move(onFailure)] {
                                         giveUp(StringConfig::GetValue("E_Client_0"));
                                     }});
}

}  // namespace tyrsk
