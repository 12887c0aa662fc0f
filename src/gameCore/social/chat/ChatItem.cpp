#include "gameCore/social/chat/ChatItem.h"

#include <array>

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/social/chat/ChatLinks.h"
#include "gameCore/social/chat/ChatListPanel.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MenuPopup.h"
#include "gameProtocal/tyrsk/social/Relations.h"
#include "gameProtocal/tyrsk/team/Invitations.h"

namespace tyrsk {
namespace {

struct ChannelLook {
    const char* label;
    Color labelColor;
    Color textColor;
};

constexpr Color kAmber = Color::FromRgba(0xf4ab43ff);
constexpr Color kRed = Color::FromRgba(0xfe4615ff);
constexpr Color kGreen = Color::FromRgba(0x60ff00ff);
constexpr Color kBlue = Color::FromRgba(0x699effff);
constexpr Color kWhite = Color::FromRgba(0xffffffff);

constexpr std::array<ChannelLook, Constants::ESCC_NUM> kChannelLooks{{
    {"[附近]", kAmber, kWhite},
    {"[私聊]", kRed, kBlue},
    {"[队伍]", kGreen, kGreen},
    {"[宗门]", kAmber, kAmber},
    {"[区域]", kAmber, kWhite},
    {"[世界]", kAmber, kWhite},
    {"[喇叭]", kRed, kWhite},
    {"[公告]", kRed, kWhite},
    {"[系统]", kRed, kWhite},
    {"[个人]", kRed, kWhite},
}};

enum class MenuEntry { LookOver, Team, Follow, Whisper, Block };
constexpr std::array MenuNames{"查看", "组队", "关注", "私聊", "拉黑"};

}  // namespace

COMPONENT(ChatItem, ScrollItemsViewItem) {
    FIELD(channelText, contentText);
}

void ChatItem::Show(const ChatMsg& msg) {
    const ChannelLook& look = kChannelLooks.at(msg.channel);
    channelText->SetText(look.label);
    channelText->SetColor(look.labelColor);
    contentText->SetText(msg.ShowContentString.value_or(""));
    contentText->SetColor(look.textColor);
}

void ChatItem::OnItemSourceChanged() {
    Show(*Item<ChatListPanel::Line>()->msg);
}

void ChatItem::OnPointerClick(const PointerEvent& event) {
    const ChatMsgPtr msg = Item<ChatListPanel::Line>()->msg;
    if (const auto link = contentText->LinkAt(event.position)) return ChatLinks::Follow(*link, *msg, event.position);

    const Ref<MenuPopup> popup = GameUI::Instance()->menuPopup;
    if (!popup || msg->IsOfficial() || msg->sender == 0 || msg->IsFromPlayer()) return;
    popup->Show({MenuNames.begin(), MenuNames.end()}, &OnMenuClicked, msg, event.position);
}

void ChatItem::OnMenuClicked(int menuIndex, const std::string&, const Any& context) {
    const int32_t sender = context.As<ChatMsgPtr>()->sender;
    switch (MenuEntry(menuIndex)) {
        case MenuEntry::LookOver: GameUI::Instance()->TryOpenOtherRoleView(sender); break;
        case MenuEntry::Team: NetManager::Send(team::NET_SIC_invite_join_team{.dwDestRoleID = sender}); break;
        case MenuEntry::Follow: NetManager::Send(social::NET_SIC_role_make_friend{.dwDestRoleID = sender}); break;
        case MenuEntry::Block: NetManager::Send(social::NET_SIC_move_to_black_list{.dwDestRoleID = sender}); break;
        case MenuEntry::Whisper:
            if (auto* view = GameUI::Loaded<ChatView>()) view->SetChatTarget(sender);
            break;
    }
}

}  // namespace tyrsk
