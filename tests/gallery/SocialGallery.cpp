/*
 * Stages teams, friends and other relations, and marriage, with roles numbered upwards from
 * kOther. Most data is pushed with Receive. Where a view asks the server itself, the entry awaits
 * the request and answers through server.Latest(), so the order of view, AwaitRequests and Send
 * matters. Helpers such as ProfessionOf and SexOf derive a role's traits from its id, so one id
 * looks the same in different lists.
 */
#include "gallery/Gallery.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/marry/Marriage.h"
#include "gameProtocal/tyrsk/master/Master.h"
#include "gameProtocal/tyrsk/social/Brothers.h"
#include "gameProtocal/tyrsk/social/Relations.h"
#include "gameProtocal/tyrsk/team/Invitations.h"
#include "gameProtocal/tyrsk/team/TeamList.h"
#include "support/game/SocialTest.h"

namespace tyrsk {
namespace {

using support::SocialTest;

GALLERY_WITH(SocialTest, TeamView) {
    // The face is picked by the player's sex, which serves as index into kFaces.
    Cache<RoleRegion>().PlayerBaseRoleData()->nAppearance = kFaces[Cache<RoleRegion>().playerRoleSex()];
    LeadTeamOf(9);
    // One member, kOther + 1, leaves with bLeaveLine set, so the team is not uniform in the
    // pictures that follow.
    Receive(team::NET_SIS_leave_team{.bLeaveLine = true, .dw_role_id = kOther + 1});
    Advance(5);
    Picture("hud");
    OpenView("TeamView");
    FinishLoading();
    Click("card2");
    Picture("menu");
    Click("加为好友");
    Click("下一页");
    FinishLoading();
}

GALLERY_WITH(SocialTest, TeamBoxes) {
    social::NET_SIS_send_friend_list friends;
    // Roles kOther + 5 to kOther + 7 each send an invitation and are also put on the friend list.
    // The applicants further down use kOther to kOther + 3, so the two groups do not overlap.
    for (int32_t id = kOther + 5; id < kOther + 8; ++id) {
        Receive(team::NET_SIS_invite_join_team{.dwLeaderID = id, .level = 20, .roleType = ProfessionOf(id)});
        friends.FriendInfo.push_back({.dwFriendID = id, .nLevel = 12, .eClassType = ProfessionOf(id)});
    }
    Receive(friends);
    Click("btnNotifyTeamAccept");
    Picture("invitations");
    Click("TeamInviteView/btnClose");

    for (int32_t id = kOther; id < kOther + 4; ++id) {
        Receive(team::NET_SIS_apply_data{{.dw_role_id = id, .dw_time = -1, .eClassEx = ProfessionOf(id), .nLevel = 9}});
    }
    // The same button led to TeamInviteView above and leads to TeamAcceptView now. The invitations
    // are therefore shown and closed before the applications arrive.
    Click("btnNotifyTeamAccept");
    Picture("applications");
    Click("TeamAcceptView/btnClose");

    OpenBox("TeamInvitationView");
    Picture("candidates");
    Click("TeamInvitationView/btnClose");
    OpenBox("TeamBroadcastView");
}

GALLERY_WITH(SocialTest, TeamListView) {
    OpenView("TeamListView");
    team::NET_S2C_Team_List list;
    for (const uint8_t size : {2, 9, 5}) {
        // The leader's id is derived from the size, which keeps the three teams apart: sizes 2, 9
        // and 5 give kOther, kOther + 7 and kOther + 3.
        auto& info = list.listInfos.emplace_back(team::STeamListInfo{kOther + size - 2, size});
        // Faces alternate between the two entries of kFaces. The largest team fills nine places,
        // so mate must hold at least that many.
        for (int i = 0; i < size; ++i) info.mate[i].nAppearance = kFaces[i % 2];
    }
    // The list is an answer: it is sent only once the view's request has been awaited, and the
    // click target is then waited for.
    AwaitRequests();
    server.Latest()->Send(list);
    WaitFor("申请加入");
}

GALLERY_WITH(SocialTest, SocialView) {
    social::NET_SIS_send_friend_list friends;
    social::NET_SIS_MakeFriendsMany strangers;
    for (int32_t id = kOther; id < kOther + 9; ++id) {
        // The last field is false for ids that leave a remainder of 2 when divided by 3, so three
        // of the nine consecutive friends differ from the rest.
        friends.FriendInfo.push_back({id, id * 7, 0, int16_t(id), ProfessionOf(id), SexOf(id), id % 3 != 2});
        // Shifted by two against the friends: strangers run from kOther + 2 to kOther + 10, so the
        // last two are not on the friend list.
        strangers.Item.push_back({id + 2, int16_t(id), 0, ProfessionOf(id), SexOf(id)});
    }
    Receive(friends);
    // The foes, like the blocked roles, mentors, brothers and spouse below, reuse ids from the
    // friend range. One role can thus appear under several tabs.
    Receive(social::NET_SIS_send_enemy_list{{{kOther + 7, 20, 0, 2, 1, 1, 0, 2, 5}, {kOther + 3, 8, 0, 4, 1}}});
    Receive(social::NET_SIS_send_black_list{{{kOther + 4, 6, 2, 0, 1}, {kOther + 5, 11, 1, 1}}});
    Receive(master::NET_SIS_master_and_prentices{{{kOther + 7, 0, 40, 1, 2, 1, 1}, {kOther + 8, 0, 7, 0, 3, 0, 2}}});
    Receive(social::NET_S2C_SyncBrotherMemberList{1, {{kOther + 1, 22, 1, 0, 1, 180}, {kOther + 2, 8, 2, 2, 0, 90}}});
    Cache<RoleRegion>().UpdateSpouse(kPlayerId, kOther);
    OpenView("SocialView");
    // The friends tab comes last on purpose: the button 添加好友 is clicked right after the loop, with
    // that tab open.
    for (const auto& [tab, name] : {std::pair{"仇人", "foes"},
                                    {"黑名单", "blocked"},
                                    {"师徒", "mentors"},
                                    {"结拜", "brothers"},
                                    {"道侣", "couple"},
                                    {"好友", "friends"}}) {
        Click(std::string("SocialView/") + tab);
        Picture(name);
    }
    Click("添加好友");
    FinishLoading();
    AwaitRequests();
    server.Latest()->Send(strangers);
    Click(WaitFor("FriendRecommendView/顾长歌"));
}

GALLERY_WITH(SocialTest, MarrieView) {
    OpenView("MarrieView", std::string("1"));
    Picture("empty");
    Key(KeyCode::Escape);
    // Begins as a full role record for kOther and overrides the fields that should differ. It is
    // received before the message that selects kOther, so the role's data is there when the second
    // view opens.
    BaseRoleSync offered = OwnRole(kOther);
    offered.nForceId = kOther + 1;
    offered.szName = "苏采薇";
    offered.bySex = 0;
    offered.nAge = 19 * 360;
    // ActorAttrType is a scoped enum and needs the cast to serve as an index.
    offered.nAtt[size_t(ActorAttrType::Life)] = 102;
    offered.nAppearance = kFaces[0];
    Receive(S2C_UpdateBaseRoleSync{offered});
    Receive(marry::S2C_MarrySelectRole{0, kOther});
    OpenView("MarrieView", std::string("2"));
}

}  // namespace
}  // namespace tyrsk
