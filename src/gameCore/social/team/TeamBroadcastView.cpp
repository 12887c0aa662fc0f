/*
 * Builds one chat line from the player's words, a join link and the size of the team, and sends it
 * to each channel whose toggle is on. All checks come before the first send, so a failed check
 * sends nothing to any channel and leaves the box open for another try. After sending, the box
 * closes.
 */
#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameCore/ui/GameConfirmBox.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/Money.h"

namespace tyrsk {

/// Advertises the team in the chat, with a link to join it.
class TeamBroadcastView : public GameConfirmBox {
    DECLARED(TeamBroadcastView);

    void OnSendClicked() {
        if (!mChannelWorld->IsOn() && !mChannelGuild->IsOn() && !mChannelNearby->IsOn())
            return Tip::Show("请选择要发往的频道");
        const GAMECFG& config = GAMECFG::Instance();
        const auto money = Cache<CoinRegion>().PlayerMoney();
        if (mChannelGuild->IsOn() && !Cache<RoleRegion>().hadGuild())
            return MessageBox::Show(StringConfig::GetValue("E_Client_404"));
        // The silver matters only for the world channel. Money data that has not arrived counts as
        // 0, and an amount equal to the cost is enough: at a cost of 10, 10 passes and 9 does not.
        if (mChannelWorld->IsOn() && (money ? money->n64BagSilver : 0) < config.worldChatCost) {
            return MessageBox::Show(StringConfig::GetValue("E_Client_405"));
        }
        // With the words "来人" and 3 of 5 members, readers see "来人 [进入队伍](3/5)", with the bracketed
        // part as the link.
        const std::string text =
            Format("{0} <link=team><color=green>[进入队伍]</color></link>({1}/{2})", mContentInput->Text(),
                   Cache<TeamRegion>().TeamMemberCount(), config.teamMemberMaxNum);
        if (mChannelWorld->IsOn()) ChatView::SendWorldChat(text);
        if (mChannelGuild->IsOn()) ChatView::SendChat(text, Constants::ESCC_Guild, 0);
        if (mChannelNearby->IsOn()) ChatView::SendChat(text, Constants::ESCC_Common, 0);
        Close();
    }

    Ref<InputField> mContentInput;
    Ref<Toggle> mChannelWorld, mChannelGuild, mChannelNearby;
};

COMPONENT(TeamBroadcastView, GameConfirmBox) {
    FIELD(mContentInput, mChannelWorld, mChannelGuild, mChannelNearby);
    HANDLER(OnSendClicked);
}

}  // namespace tyrsk
