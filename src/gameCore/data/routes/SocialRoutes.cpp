/*
 * Routes the server's chat and relation messages to the stores that keep them, and to the UI where
 * the player must see something at once. Messages about friends, foes, blocked roles, mentors and
 * brothers change the shared cache, while chat items go to the data pool. Where a reply carries an
 * error code, Refused tests it first, and a refused reply changes no data.
 */
#include "gameBase/HotFix.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/routes/Route.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/GameScrollerTip.h"
#include "gameProtocal/tyrsk/Chat.h"
#include "gameProtocal/tyrsk/master/Master.h"
#include "gameProtocal/tyrsk/social/Brothers.h"
#include "gameProtocal/tyrsk/social/Relations.h"

namespace tyrsk::routes {
namespace {

// A role can be in several of these lists at once, so each list is tried and the search does not
// stop at the first match.
void SetOnline(int32_t roleId, bool online) {
    Cache().TrySetFriendOnline(roleId, online);
    Cache().TrySetMentorOnline(roleId, online);
    Cache().TrySetFoeOnline(roleId, online);
    Cache().TrySetBlackOnline(roleId, online);
}

}  // namespace

// Chat

ROUTE(NET_SIS_role_char) {
    const auto ui = GameUI::Instance();
    // The UI is tested first, so without one Refused is not called at all.
    if (!ui || Refused("E_RoleChat", msg.dw_error_code)) return;
    // TODO(social): ui->mSimpleChatView->AddChatItem(msg); on channel 0, ActorMsgPopMgr's InstMsgPop(dwSrcRoleID, msg);
    // from the player's base role on any channel but 1, "ChatView", if found: AddContentToOldCache(the text of szMsg)
}

ROUTE(NET_SIS_chat_item) {
    DataPool::Instance().AddItem(msg);
}

ROUTE(NET_S2C_HearSayChannel3D) {
    constexpr int32_t kBannerFlag = 1;
    const auto ui = GameUI::Instance();
    if (!ui) return;
    const std::string text = CodingHelper::DecodeUnicode(msg.cBuffer);
    // The channel is a set of bits, so one message can go to several places: 257 is 256 + 1 and
    // therefore also shows the banner.
    if ((msg.nChannel & kBannerFlag) && ui->scrollerTip) ui->scrollerTip->Show(text);
    // TODO(social): ui->mSimpleChatView->AddChatItem(text, channel) for each flag of nChannel, in this order:
    // 256 -> 8, 8 -> 3, 4 -> 2, 512 -> 9
}

// Friends, foes and the block list

ROUTE(social::NET_SIS_login_to_relation) {
    SetOnline(msg.dw_role_id, true);
}
ROUTE(social::NET_SIS_logout_to_relation) {
    SetOnline(msg.dw_role_id, false);
}
ROUTE(social::NET_SIS_send_friend_list) {
    Cache().InitPlayerFriendList(msg);
}
ROUTE(social::NET_SIS_send_black_list) {
    Cache().InitPlayerBlacks(msg);
}
ROUTE(social::NET_SIS_send_enemy_list) {
    Cache().InitPlayerFoes(msg);
}
ROUTE(social::NET_SIS_add_enemy) {
    Cache().UpdateFoes(msg);
}
ROUTE(social::NET_SIS_delete_enemy_list) {
    Cache().UpdateFoes(msg);
}

ROUTE(social::NET_SIS_role_make_friend) {
    // Returning here skips both the success tip and the cache change.
    if (Refused("E_Social", msg.dw_error_code)) return;
    TipKey("E_Social_64");
    Cache().UpdateFriends(msg);
}

ROUTE(social::NET_SIS_role_cancel_friend) {
    if (!Refused("E_Social", msg.dw_error_code)) Cache().UpdateFriends(msg);
}

ROUTE(social::NET_SIS_move_to_black_list) {
    if (Refused("E_Social", msg.dw_error_code)) return;
    Cache().UpdateBlacks(msg);
    TipKey("E_Social_65");
}

ROUTE(social::NET_SIS_delete_black_list) {
    if (!Refused("E_Social", msg.dw_error_code)) Cache().UpdateBlacks(msg);
}

// Mentors and sworn brothers

ROUTE(master::NET_SIS_master_and_prentices) {
    Cache().InitPlayerMentorList(msg);
}
ROUTE(master::NET_SIS_new_prentice) {
    Cache().UpdateMentors(msg);
}
ROUTE(master::NET_SIS_prentice_graduate) {
    Cache().UpdateMentors(msg);
}

ROUTE(master::NET_SIS_master_prentice_break) {
    Cache().UpdateMentors(msg);
    // Runs after the cache update, so the hot fix already finds the mentors changed. Without a
    // loaded hot fix the cache update is all that happens.
    if (const auto hotFix = HotFix::Current()) hotFix->InvokeMainMethod("OnMasterBreakResult", msg);
}

ROUTE(social::NET_S2C_SyncBrotherMemberList) {
    Cache().InitPlayerBrotherList(msg);
}
// Goes to the player's own role data and leaves the brother list as it is.
ROUTE(social::NET_S2C_RoleBrotherInfo) {
    Cache().UpdatePlayerRoleAttData(msg);
}

}  // namespace tyrsk::routes
