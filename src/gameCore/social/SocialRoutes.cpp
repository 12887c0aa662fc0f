#include "gameBase/HotFix.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/BlackRegion.h"
#include "gameCore/data/regions/BrotherRegion.h"
#include "gameCore/data/regions/FoeRegion.h"
#include "gameCore/data/regions/FriendRegion.h"
#include "gameCore/data/regions/MentorRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/social/chat/ActorMsgPopMgr.h"
#include "gameCore/social/chat/ChatSimpleView.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/GameScrollerTip.h"
#include "gameProtocal/tyrsk/Chat.h"
#include "gameProtocal/tyrsk/master/Master.h"
#include "gameProtocal/tyrsk/social/Brothers.h"
#include "gameProtocal/tyrsk/social/Relations.h"

namespace tyrsk::routes {
namespace {

/// Whether the player has blocked the sender. Lines of the official channels are never blocked, because the role that
/// they name did not write them.
bool IsFromBlocked(const NET_SIS_role_char& line) {
    return !IsOfficialChannel(line.byChannel) && Cache<BlackRegion>().FindBlackIndex(line.dwSrcRoleID) >= 0;
}

void SetOnline(int32_t roleId, bool online) {
    Cache<FriendRegion>().TrySetFriendOnline(roleId, online);
    Cache<MentorRegion>().TrySetMentorOnline(roleId, online);
    Cache<FoeRegion>().TrySetFoeOnline(roleId, online);
    Cache<BlackRegion>().TrySetBlackOnline(roleId, online);
}

}  // namespace

// Chat

ROUTE(NET_SIS_role_char) {
    const auto ui = GameUI::Instance();
    if (!ui || Refused("E_RoleChat", msg.dw_error_code) || IsFromBlocked(msg)) return;
    if (ui->mSimpleChatView) ui->mSimpleChatView->AddChatItem(msg);
    ActorMsgPopMgr* bubbles = ActorMsgPopMgr::Instance();
    if (bubbles && msg.byChannel == Constants::ESCC_Common) bubbles->InstMsgPop(msg.dwSrcRoleID, msg);
    if (!IsPlayerRole(msg.dwSrcRoleID) || msg.byChannel == Constants::ESCC_Secret) return;
    if (auto* view = GameUI::Loaded<ChatView>()) view->AddContentToOldCache(CodingHelper::DecodeUnicode(msg.szMsg));
}

ROUTE(NET_SIS_chat_item) {
    DataPool::Instance().AddItem(msg);
}

ROUTE(NET_S2C_HearSayChannel3D) {
    constexpr int32_t kBannerFlag = 0x1;
    constexpr std::pair<int32_t, uint8_t> kChannelFlags[] = {{0x100, Constants::ESCC_System},
                                                             {0x8, Constants::ESCC_Guild},
                                                             {0x4, Constants::ESCC_Team},
                                                             {0x200, Constants::ESCC_Person}};
    const auto ui = GameUI::Instance();
    if (!ui) return;
    const std::string text = CodingHelper::DecodeUnicode(msg.cBuffer);
    if ((msg.nChannel & kBannerFlag) && ui->scrollerTip) ui->scrollerTip->Show(text);
    for (const auto& [flag, channel] : kChannelFlags) {
        if (msg.nChannel & flag) ChatSimpleView::Post(text, channel);
    }
}

// Friends, foes and the block list

ROUTE(social::NET_SIS_login_to_relation) {
    SetOnline(msg.dw_role_id, true);
}
ROUTE(social::NET_SIS_logout_to_relation) {
    SetOnline(msg.dw_role_id, false);
}
ROUTE(social::NET_SIS_send_friend_list) {
    Cache<FriendRegion>().InitPlayerFriendList(msg);
}
ROUTE(social::NET_SIS_send_black_list) {
    Cache<BlackRegion>().InitPlayerBlacks(msg);
}
ROUTE(social::NET_SIS_send_enemy_list) {
    Cache<FoeRegion>().InitPlayerFoes(msg);
}
ROUTE(social::NET_SIS_add_enemy) {
    Cache<FoeRegion>().UpdateFoes(msg);
}
ROUTE(social::NET_SIS_delete_enemy_list) {
    if (!Refused("E_Social", msg.dw_error_code)) Cache<FoeRegion>().UpdateFoes(msg);
}

ROUTE(social::NET_SIS_role_make_friend) {
    if (Refused("E_Social", msg.dw_error_code)) return;
    TipKey("E_Social_64");
    Cache<FriendRegion>().UpdateFriends(msg);
}

ROUTE(social::NET_SIS_role_cancel_friend) {
    if (!Refused("E_Social", msg.dw_error_code)) Cache<FriendRegion>().UpdateFriends(msg);
}

ROUTE(social::NET_SIS_move_to_black_list) {
    if (Refused("E_Social", msg.dw_error_code)) return;
    Cache<BlackRegion>().UpdateBlacks(msg);
    TipKey("E_Social_65");
}

ROUTE(social::NET_SIS_delete_black_list) {
    if (!Refused("E_Social", msg.dw_error_code)) Cache<BlackRegion>().UpdateBlacks(msg);
}

// Mentors and sworn brothers

ROUTE(master::NET_SIS_master_and_prentices) {
    Cache<MentorRegion>().InitPlayerMentorList(msg);
}
ROUTE(master::NET_SIS_new_prentice) {
    Cache<MentorRegion>().UpdateMentors(msg);
}
ROUTE(master::NET_SIS_prentice_graduate) {
    Cache<MentorRegion>().UpdateMentors(msg);
}

ROUTE(master::NET_SIS_master_prentice_break) {
    Cache<MentorRegion>().UpdateMentors(msg);
    HotFix::Call("OnMasterBreakResult", msg);
}

ROUTE(social::NET_S2C_SyncBrotherMemberList) {
    Cache<BrotherRegion>().InitPlayerBrotherList(msg);
}
ROUTE(social::NET_S2C_RoleBrotherInfo) {
    Cache<RoleRegion>().UpdatePlayerRoleAttData(msg);
    Cache<BrotherRegion>().OnBrotherListUpdated();
}

}  // namespace tyrsk::routes
