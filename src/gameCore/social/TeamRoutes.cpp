#include "gameConfigs/StringConfig.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/Route.h"
#include "gameCore/social/team/TeamOffers.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/mapviews/SceneMapView.h"
#include "gameProtocal/tyrsk/team/Invitations.h"
#include "gameProtocal/tyrsk/team/Membership.h"
#include "gameProtocal/tyrsk/team/TeamList.h"

namespace tyrsk::routes {

// Members

ROUTE(team::NET_SIS_team_leader_set) {
    const int32_t oldTeamId = Cache().playerTeamId();
    Cache().UpdatePlayerTeamData(msg);
    // Whoever has joined a team can accept no other invitation.
    const auto ui = GameUI::Instance();
    if (ui && oldTeamId == 0 && msg.dwTeamID != 0) ui->GetConfirmBox<TeamInviteView>()->OnClearClicked();
    GameScene* scene = GameScene::Current();
    if (!scene) return;
    if (scene->playerActor) scene->playerActor->RemoteSync(msg);
    if (CEntity::IsSomeone(oldTeamId)) scene->OnPlayerActorLeaveTeam(oldTeamId);
    if (CEntity::IsSomeone(msg.dwTeamID)) scene->OnPlayerActorJoinTeam(msg.dwTeamID);
}

ROUTE(team::NET_SIS_change_leader) {
    if (!Refused("E_Team", msg.dw_error_code)) Cache().UpdatePlayerTeamData(msg);
}

ROUTE(team::NET_SIS_role_state_to_team) {
    Cache().OnRemoteUpdateTeamMember(msg);
    Raise(TeammateListed{msg.dw_role_id});
}

ROUTE(team::NET_SIS_member_online) {
    Cache().OnTeamMemberOnline(msg.dw_role_id);
}

ROUTE(team::NET_SIS_kick_member) {
    if (Refused("E_Team", msg.dw_error_code)) return;
    Cache().RemoveTeamMember(msg.dwDestRoleID);
    Cache().ShowOtherLeaveTeam(msg.dwDestRoleID);
    if (CEntity* unit = GameScene::FindUnit(msg.dwDestRoleID)) unit->ChangeTeamId(0);
}

ROUTE(team::NET_SIS_leave_team) {
    if (!Refused("E_Team", msg.dw_error_code)) {
        if (msg.bLeaveLine) {
            Cache().OnTeamMemberOffline(msg.dw_role_id);
        } else {
            Cache().RemoveTeamMember(msg.dw_role_id);
            Cache().ShowOtherKickedFromTeam(msg.dw_role_id);
            if (CEntity* unit = GameScene::FindUnit(msg.dw_role_id)) unit->ChangeTeamId(0);
        }
    }
    Cache().UpdateOtherTeamMember();
}

// Applications and invitations

ROUTE(team::NET_SIS_apply_data) {
    const auto ui = GameUI::Instance();
    if (!ui) return;
    ui->GetConfirmBox<TeamAcceptView>()->OnNewAcceptData(msg);
    ui->ShowTeamAcceptNotify(true);
}

ROUTE(team::NET_S2C_delete_apply_data) {
    if (const auto ui = GameUI::Instance()) ui->GetConfirmBox<TeamAcceptView>()->RemoveAcceptData(msg.dwRoleID);
}

ROUTE(team::NET_SIS_apply_join_team_reply) {
    if (IsPlayerRole(msg.dwApplyRoleID)) ShowRecord(StringConfig::GetValue("E_Client_303"));
}

ROUTE(team::NET_SIS_invite_join_team) {
    const auto ui = GameUI::Instance();
    if (!ui || Cache().playerTeamId() != 0) return;
    ui->GetConfirmBox<TeamInviteView>()->OnNewAcceptData(msg);
    ui->ShowTeamAcceptNotify(false);
}

ROUTE(team::NET_SIS_invite_to_leader) {
    Refused("E_Team", msg.dw_error_code);
}

ROUTE_PASSING_ON(team::NET_SIS_role_position_to_team) {
    if (SceneMapView* view = SceneMapView::Find()) view->UpdateTeammatesPosition(msg);
}

}  // namespace tyrsk::routes
