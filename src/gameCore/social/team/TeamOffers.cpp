// Team applications and invitations: the boxes for those that the player receives, and the box from which the player
// invites others.

#include "gameCore/social/team/TeamOffers.h"

#include <ranges>

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/UIKit/TabView.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/net/ServerTime.h"
#include "gameCore/data/RealmName.h"
#include "gameCore/data/TeamInvitationRoleData.h"
#include "gameCore/data/regions/FriendRegion.h"
#include "gameCore/social/RoleNameLabel.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/social/Relations.h"
#include "gameProtocal/tyrsk/team/Invitations.h"

namespace tyrsk {
namespace {

constexpr float kWatchSeconds = 1;

}  // namespace

template <class Offer>
void TeamOfferBox<Offer>::OnNewAcceptData(const Offer& data) {
    offers.push_back(std::make_shared<Offer>(data));
    RefreshList();
}

template <class Offer>
void TeamOfferBox<Offer>::RemoveAcceptData(const Offer* data) {
    if (std::erase_if(offers, [data](const auto& offer) { return offer.get() == data; })) AfterRemoval();
}

template <class Offer>
void TeamOfferBox<Offer>::ClearData() {
    offers.clear();
    RefreshList();
    Close();
}

template <class Offer>
void TeamOfferBox<Offer>::RemoveAll() {
    if (offers.empty()) return;  // otherwise this could hide the notice of the other box
    offers.clear();
    AfterRemoval();
}

template <class Offer>
void TeamOfferBox<Offer>::RefreshList() {
    acceptList->SetItems(offers);
}

template <class Offer>
void TeamOfferBox<Offer>::AfterRemoval() {
    RefreshList();
    if (!offers.empty()) return;
    GameUI::Instance()->HideTeamAcceptNotify();
    Close();
}

template class TeamOfferBox<team::NET_SIS_apply_data>;
template class TeamOfferBox<team::NET_SIS_invite_join_team>;

/// The base of the rows in all three boxes.
class TeamRoleRow : public ScrollItemsViewItem {
protected:
    void ShowRole(int32_t roleId, const std::string& level, int32_t profession) {
        roleName->Show(roleId);
        roleLev->SetText(level);
        roleProf->SetState(profession);
    }

private:
    DECLARED(TeamRoleRow);

    Ref<RoleNameLabel> roleName;
    Ref<Label> roleLev;
    Ref<StateImage> roleProf;
};

COMPONENT(TeamRoleRow, ScrollItemsViewItem) {
    FIELD(roleName, roleLev, roleProf);
}

// Applications

COMPONENT(TeamAcceptView, GameConfirmBox) {
    FIELD(acceptList);
    HANDLER(OnClearClicked);
}

void TeamAcceptView::OnNewAcceptData(const team::NET_SIS_apply_data& data) {
    TeamOfferBox::OnNewAcceptData(data);
    if (!watching) WatchTime();
}

void TeamAcceptView::WatchTime() {
    watching = true;
    After(kWatchSeconds, [this] {
        RemoveTimeOutAcceptData();
        watching = false;
        if (!offers.empty()) WatchTime();
    });
}

void TeamAcceptView::RemoveAcceptData(int32_t roleId) {
    for (const auto& offer : offers | std::views::reverse) {
        if (offer->st_ApplyRoleData.dw_role_id == roleId) return RemoveAcceptData(offer.get());
    }
}

void TeamAcceptView::RemoveTimeOutAcceptData() {
    const auto lapsed = [](const auto& offer) {
        // Compare as unsigned numbers, because packed dates use the sign bit.
        return uint32_t(offer->st_ApplyRoleData.dw_time) < uint32_t(ServerTime::Instance().GetServFormatTime());
    };
    if (std::erase_if(offers, lapsed)) AfterRemoval();
}

void TeamAcceptView::OnClearClicked() {
    NetManager::Send(team::NET_SIC_clean_apply{});
    RemoveAll();
}

class TeamAcceptListItem : public TeamRoleRow {
    DECLARED(TeamAcceptListItem);

    void OnItemSourceChanged() override {
        const team::tagApplyRoleData& role = Item<team::NET_SIS_apply_data>()->st_ApplyRoleData;
        ShowRole(role.dw_role_id, std::to_string(role.nLevel), role.eClassEx);
    }
    void OnAcceptClicked() { Answer(true); }
    void OnRefuseClicked() { Answer(false); }
    void Answer(bool accepted) {
        const auto* data = Item<team::NET_SIS_apply_data>();
        NetManager::Send(team::NET_SIC_apply_join_team_reply{data->st_ApplyRoleData.dw_role_id, accepted});
        Enclosing<TeamAcceptView>()->RemoveAcceptData(data);
    }
};

COMPONENT(TeamAcceptListItem, TeamRoleRow) {
    HANDLER(OnAcceptClicked, OnRefuseClicked);
}

// Invitations to the player

COMPONENT(TeamInviteView, GameConfirmBox) {
    FIELD(acceptList);
    HANDLER(OnClearClicked);
}

void TeamInviteView::OnNewAcceptData(const team::NET_SIS_invite_join_team& data) {
    std::erase_if(offers, [&](const auto& earlier) { return earlier->dwLeaderID == data.dwLeaderID; });
    TeamOfferBox::OnNewAcceptData(data);
}

class TeamInviteListItem : public TeamRoleRow {
    DECLARED(TeamInviteListItem);

    void OnItemSourceChanged() override {
        const auto* data = Item<team::NET_SIS_invite_join_team>();
        ShowRole(data->dwLeaderID, RealmName(data->level), data->roleType);
    }
    void OnAcceptClicked() { Answer(true); }
    void OnRefuseClicked() { Answer(false); }
    void Answer(bool accepted) {
        const auto* data = Item<team::NET_SIS_invite_join_team>();
        NetManager::Send(team::NET_SIC_invite_reply{
            .dwLeaderID = data->dwLeaderID, .dwTeamMenRoleID = data->dwTeamMenRoleID, .bAgree = accepted});
        Enclosing<TeamInviteView>()->RemoveAcceptData(data);
    }
};

COMPONENT(TeamInviteListItem, TeamRoleRow) {
    HANDLER(OnAcceptClicked, OnRefuseClicked);
}

// The roles that the player may invite

class TeamInvitationView : public GameConfirmBox {
    DECLARED(TeamInvitationView);
    enum Page { kFriends, kNearby };

    void OnEnable() override { RefreshInvitatableData(); }
    void OnPageSelectChanged(TabView* tabs) {
        if (std::exchange(curPageIndex, tabs->SelectedIndex()) != tabs->SelectedIndex()) RefreshInvitatableData();
    }

    void RefreshInvitatableData() {
        std::vector<TeamInvitationRoleData> invitatableData;
        if (const GameScene* scene = GameScene::Current(); scene && curPageIndex == kNearby) {
            scene->GetTeamInvitationRoleData(invitatableData);
        } else if (const auto friends = Cache<FriendRegion>().PlayerFriendList(); friends && curPageIndex == kFriends) {
            for (const auto& each : *friends)
                invitatableData.push_back({each.dwFriendID, each.nLevel, each.eClassType});
        }
        invitatableList->SetItems(invitatableData);
    }

    Ref<CustomListView> invitatableList;
    int curPageIndex = kFriends;
};

COMPONENT(TeamInvitationView, GameConfirmBox) {
    FIELD(invitatableList);
    HANDLER(OnPageSelectChanged);
}

class TeamInvitationListItem : public TeamRoleRow {
    DECLARED(TeamInvitationListItem);

    const TeamInvitationRoleData& Data() const { return *Item<TeamInvitationRoleData>(); }
    void OnItemSourceChanged() override { ShowRole(Data().roleId, RealmName(Data().roleLv), Data().roleProf); }
    void OnInvitationClicked() { NetManager::Send(team::NET_SIC_invite_join_team{.dwDestRoleID = Data().roleId}); }
};

COMPONENT(TeamInvitationListItem, TeamRoleRow) {
    HANDLER(OnInvitationClicked);
}

}  // namespace tyrsk
