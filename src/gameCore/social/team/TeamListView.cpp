// Lists the open teams, for a player without a team.

#include "engine/scene/Declare.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/social/RoleNameLabel.h"
#include "gameCore/social/team/CreateTeam.h"
#include "gameCore/ui/CloseUnless.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/team/Invitations.h"
#include "gameProtocal/tyrsk/team/TeamList.h"

namespace tyrsk {

class TeamListItem : public ScrollItemsViewItem {
    DECLARED(TeamListItem);

    // Reads the row's item at each call, so a click uses the team that the row holds at that
    // moment. The reference points into the item and should not be kept.
    const team::STeamListInfo& Data() const { return *Item<team::STeamListInfo>(); }

    void OnItemSourceChanged() override {
        RefreshDesc();
        RefreshTeamRoles();
    }

    void RefreshDesc() {
        // The callback gets the count as a copy, because it may run when the name is known, and by
        // then the row may hold another team.
        desc->Show(Data().dwLeaderID, [count = int(Data().byNum)](const std::string& leader) {
            return Format("{0}的队伍({1}/{2})", leader, count, GAMECFG::Instance().teamMemberMaxNum);
        });
    }

    void RefreshTeamRoles() {
        // The smaller size is the limit, so neither the icons nor the mates are read past their
        // end.
        for (size_t i = 0; i < std::min(headIcons.size(), Data().mate.size()); ++i) {
            headIcons[i]->Show(Data().mate[i].nAppearance);
        }
    }

    void OnRequestJoinTeam() {
        // Checked at the click, because a player with a team can have this window open too:
        // OnOpend sets no closing rule in that case. An id of 0 means no team.
        if (Cache<RoleRegion>().playerTeamId() != 0) return Tip::Show(StringConfig::GetValue("E_Client_309"));
        // A request to join uses the same message as an invitation, addressed to the team's
        // leader. The tip follows at once and does not wait for an answer.
        NetManager::Send(team::NET_SIC_invite_join_team{.dwDestRoleID = Data().dwLeaderID});
        Tip::Show(StringConfig::GetValue("E_Client_312"));
    }

    Ref<RoleNameLabel> desc;
    std::vector<Ref<HeadIcon>> headIcons;
};

COMPONENT(TeamListItem, ScrollItemsViewItem) {
    FIELD(desc, headIcons);
    HANDLER(OnRequestJoinTeam);
}

class TeamListView : public GameView {
    DECLARED(TeamListView);

    void OnOpend() override {
        // A team accepts the player while the list is open.
        const auto hasNoTeam = [] { return Cache<RoleRegion>().playerTeamId() == 0; };
        // The rule is set only if it holds now. For a player who already has a team, the condition
        // would be false from the start and the window could not stay open.
        if (hasNoTeam()) CloseUnless(this, hasNoTeam);
        RequsetTeamListData();
    }
    void OnRefreshTeamListClicked() { RequsetTeamListData(); }
    void OnCreatTeamListClicked() {
        // Runs once the server has agreed and before CreateTeam opens "TeamView", so this list is
        // gone when the new window appears.
        CreateTeam(this, [this] { Close(); });
    }

    void RequsetTeamListData() {
        // Comes before the request, so the list is waiting when the reply fills it through
        // SetTeamListData.
        teamList->ExpectItems();
        NetManager::Request<team::NET_S2C_Team_List>(team::NET_C2S_Team_List{}, this,
                                                     [this](const auto* reply) { SetTeamListData(reply); });
    }
    void SetTeamListData(const team::NET_S2C_Team_List* reply) {
        // A missing reply is passed on as null, which the list can tell from a reply without
        // teams.
        teamList->SetItems(reply ? &reply->listInfos : nullptr);
    }

    Ref<CustomListView> teamList;
};

COMPONENT(TeamListView, GameView) {
    FIELD(teamList);
    HANDLER(OnRefreshTeamListClicked, OnCreatTeamListClicked);
}

}  // namespace tyrsk
