// The part of ChatView that checks, sends and remembers the player's lines.

#include <algorithm>

#include "Zevrin.CoreModule/Utf16.h"
#include "engine/scene/Time.h"
#include "engine/ui/InputField.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/regions/CoinRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/settings/AppConsole.h"
#include "gameCore/social/ChatFilterConfig.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameCore/ui/GameCostConfirmBox.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/Chat.h"
#include "gameProtocal/tyrsk/Money.h"

namespace tyrsk {
namespace {

/// The maximum length of a line in UTF-16 units. The tags for pictures and links in the line count too, such as
/// `<sprite=3>`.
constexpr int kLongestLine = 128;
/// When the history of the player's lines becomes longer than kMostRecalled, only its last kRecalledAfterCut lines are
/// kept.
constexpr size_t kMostRecalled = 40;
constexpr int kRecalledAfterCut = 10;

/// Takes the focus from the chat input when a dialog opens. Returns it when the dialog closes, except on a phone.
void SuspendInputFocus(bool suspended) {
    if (auto* view = GameUI::Opened<ChatView>()) suspended ? view->input->Unfocus() : view->TakeKeys();
}

void Explain(const char* refusal) {
    SuspendInputFocus(true);
    MessageBox::Show(StringConfig::GetValue(refusal), StringConfig::GetValue("OK"), std::nullopt,
                     [](uint8_t, const Any&) { SuspendInputFocus(false); });
}

void OnSendWorldChatCostResult(uint8_t result, bool noRemind, const Any& text) {
    SuspendInputFocus(false);
    if (result != kDialogOk) return;
    if (noRemind) PlayerSetting::Instance().ChangeCostConfirmWorldChat(0);
    ChatView::SendChat(text.As<std::string>(), Constants::ESCC_World, 0);
}

}  // namespace

void ChatView::SendMsg() {
    const std::string text = input->Text();
    if (text.empty()) return;
    const uint8_t channel = SelectedChannel();
    TakeKeys();
    if (!Cache<RoleRegion>().PlayerBaseRoleData()) return;  // on the way to another server, the line would be lost
    if (const char* refusal = FindRefusal(text, channel)) return Tip::Show(StringConfig::GetValue(refusal));
    PushSendedList(text);

    const Ref<InputField> field = input;  // a command may end the game, which destroys this window
    if (!AppConsole::Instance().SendCommand(text)) {
        if (channel == Constants::ESCC_Guild && !Cache<RoleRegion>().hadGuild()) return Explain("E_Client_404");
        if (channel == Constants::ESCC_Secret && currentChatTargetRole == 0)
            return Tip::Show(StringConfig::GetValue("Chat_NoTarget"));
        channel == Constants::ESCC_World ? SendWorldChat(text) : SendChat(text, channel, currentChatTargetRole);
    }
    if (field) field->SetText("");
}

const char* ChatView::FindRefusal(const std::string& text, uint8_t channel) const {
    if (Utf16Length(text) > kLongestLine) return "E_RoleChat_3";
    if (channel == Constants::ESCC_Secret) return nullptr;

    const GAMECFG& config = GAMECFG::Instance();
    const auto isWithin = [](float time, int32_t seconds) { return Time::Real() - time < float(seconds); };
    if (isWithin(oldMsgs.empty() ? 0 : oldMsgs.back().time, config.ChatSendTimeInterval)) return "Role_Chat_Time_1";
    const bool repeats = std::ranges::any_of(oldMsgs, [&](const OldMsg& old) {
        return old.text == text && isWithin(old.time, config.ChatSendSameTimeInterval);
    });
    return repeats ? "Role_Chat_Time_2" : nullptr;
}

void ChatView::SendChat(std::string_view text, uint8_t channel, int32_t targetRoleId) {
    const std::u16string filtered = ChatFilterConfig::FilterToUnicode(text);
    NET_SIC_role_char line{.dwDestRoleID = channel == Constants::ESCC_Secret ? targetRoleId : 0, .byChannel = channel};
    line.szMsg.assign(filtered.begin(), filtered.end());
    GetLinkedItemIdsFromContent(text, line.m_itemList);
    NetManager::Send(line);
}

void ChatView::SendWorldChat(const std::string& text) {
    const int32_t cost = GAMECFG::Instance().worldChatCost;
    const auto money = Cache<CoinRegion>().PlayerMoney();
    if ((money ? money->n64BagSilver : 0) < cost) return Explain("E_Client_405");
    if (PlayerSetting::Instance().costConfirmWorldChat == 0) return SendChat(text, Constants::ESCC_World, 0);

    GameUI::Instance()->OpenConfirmBox("GameCostConfirmBox", [text, cost](GameConfirmBox* box) {
        auto* costBox = dynamic_cast<GameCostConfirmBox*>(box);
        if (!costBox) return false;
        SuspendInputFocus(true);
        costBox->Init(StringConfig::GetFormatValue("E_Client_406", cost), text, OnSendWorldChatCostResult);
        return true;
    });
}

void ChatView::AddContentToOldCache(std::string text) {
    const GAMECFG& config = GAMECFG::Instance();
    const int32_t linesInWindow = config.ChatSendSameTimeInterval / std::max(config.ChatSendTimeInterval, 1);
    if (!oldMsgs.empty() && std::ssize(oldMsgs) > linesInWindow) oldMsgs.pop_front();
    oldMsgs.push_back({std::move(text), Time::Real()});
}

void ChatView::PushSendedList(const std::string& text) {
    std::erase(sendedList, text);
    sendedList.push_back(text);
    if (sendedList.size() > kMostRecalled) sendedList.erase(sendedList.begin(), sendedList.end() - kRecalledAfterCut);
    currentSelectSendedIndex = int(sendedList.size());
}

std::optional<std::string> ChatView::SelectPrevFromSendedList() {
    if (sendedList.empty()) return std::nullopt;
    currentSelectSendedIndex = std::max(currentSelectSendedIndex - 1, 0);
    return sendedList[currentSelectSendedIndex];
}

std::optional<std::string> ChatView::SelectNextFromSendedList() {
    if (sendedList.empty()) return std::nullopt;
    currentSelectSendedIndex = std::min(currentSelectSendedIndex + 1, int(sendedList.size()) - 1);
    return sendedList[currentSelectSendedIndex];
}

}  // namespace tyrsk
