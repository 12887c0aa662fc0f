/*
 * Reads and changes the player's own values, most of which live in playerRoleAttData. Until that
 * record exists, the plain getters return 0 and the functions that write into it leave everything
 * as it is. Its base record is the object that playerBaseRoleData points to, so a write through
 * either pointer shows in both. Updates write first and then notify, except where an event has to
 * report the old value. Attack values and weight limits come from the attributes of the player's
 * role instead.
 */
#include "gameCore/data/regions/RoleRegion.h"

#include <algorithm>

#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/marry/Marriage.h"
#include "gameProtocal/tyrsk/social/Brothers.h"

namespace tyrsk {

namespace {

/// Returns 0 for -1, because the server uses both values for "none".
int32_t IdOrZero(int32_t id) {
    return id == -1 ? 0 : id;
}

}  // namespace

int32_t RoleRegion::playerRoleId() const {
    return playerBaseRoleData ? playerBaseRoleData->dwId : 0;
}
int32_t RoleRegion::playerRoleLevel() const {
    return playerBaseRoleData ? playerBaseRoleData->nLevel : 0;
}
uint8_t RoleRegion::playerRoleSex() const {
    return playerBaseRoleData ? playerBaseRoleData->bySex : 0;
}
int32_t RoleRegion::playerScore() const {
    return playerBaseRoleData ? playerBaseRoleData->nRating : 0;
}
int32_t RoleRegion::SpouseId() const {
    return playerBaseRoleData ? playerBaseRoleData->dwSpouseID : 0;
}
int32_t RoleRegion::playerRoleProf() const {
    return playerRoleAttData ? playerRoleAttData->eClassType : 0;
}
uint8_t RoleRegion::playerRoleRebirthLevel() const {
    return playerRoleAttData ? playerRoleAttData->byRebirthLv : 0;
}
uint8_t RoleRegion::playerGuildPos() const {
    return playerRoleAttData ? playerRoleAttData->eGuildPos : 0;
}
int64_t RoleRegion::bindPhone() const {
    return playerRoleAttData ? playerRoleAttData->n64Phone : 0;
}
int32_t RoleRegion::playerGuildId() const {
    // Callers such as hadGuild can test for 0 alone, since -1 does not get through.
    return playerRoleAttData ? IdOrZero(playerRoleAttData->dwGuildID) : 0;
}
int32_t RoleRegion::playerTeamId() const {
    return playerRoleAttData ? IdOrZero(playerRoleAttData->dwTeamId) : 0;
}
int32_t RoleRegion::playerMaxPAtk() const {
    return GetAttValue(ActorAttrType::ExAttackMax);
}
int32_t RoleRegion::playerMaxMAtk() const {
    return GetAttValue(ActorAttrType::InAttackMax);
}
int32_t RoleRegion::playerMaxDAtk() const {
    return GetAttValue(ActorAttrType::ArmorIn);
}
int32_t RoleRegion::maxRoleWeight() const {
    return GetAttValue(ActorAttrType::MaxRoleWeight);
}
int32_t RoleRegion::maxBagWeight() const {
    return GetAttValue(ActorAttrType::MaxBagWeight);
}
std::string RoleRegion::playerProfName() const {
    // Before the initial state arrives the index is 0, so this gives the entry for 0 and not an
    // empty text.
    return Constants::ProfNames[playerRoleProf()];
}

int32_t RoleRegion::leftTimeScecond() const {
    if (!playerRoleAttData || playerRoleAttData->nGameTime == 0) return 0;
    const DateTime end = ServerTime::ConvertServFormatTime(playerRoleAttData->nGameTime);
    // An end that has passed gives 0 and not a negative time; the cast drops fractions, so 90.7
    // seconds give 90.
    return static_cast<int32_t>(std::max(0.0, (end - ServerTime::Instance().GetServerTime()).TotalSeconds()));
}

void RoleRegion::UpdatePlayerRoleAttData(const NET_SIS_set_role_state& data) {
    if (!playerRoleAttData) return;
    // The differing bits: 0101 and 0110 give 0011. A message that repeats the stall bit thus
    // leaves StallRegion alone, and the old state must be read before the next line overwrites it.
    const int64_t changed = playerRoleAttData->n64RoleState ^ data.eState;
    playerRoleAttData->n64RoleState = data.eState;
    if (changed & Constants::ERS_Stall) {
        if (!(data.eState & Constants::ERS_Stall)) Cache<StallRegion>().ClearAllStallGrids();
        Cache<StallRegion>().OnStallStateChanged();
    }
    OnRoleStateChanged(data.dw_role_id);
}

void RoleRegion::UpdatePlayerRoleAttData(const NET_SIS_set_state& data) {
    if (!playerRoleAttData) return;
    // roleDatas holds this same base record for the player, so GetRoleData shows the new state
    // too.
    playerRoleAttData->baseRole.dwState = data.eState;
    OnRoleStateChanged(data.dw_role_id);
}

void RoleRegion::UpdatePlayerRoleAttData(const NET_SIS_change_pk_state& data) {
    if (!playerRoleAttData) return;
    playerRoleAttData->ePKState = data.ePKState;
    OnRoleStateChanged(data.dw_role_id);
}

void RoleRegion::UpdatePlayerRoleAttData(const NET_SIS_change_pk_value& data) {
    if (!playerRoleAttData) return;
    playerRoleAttData->iPKValue = data.iPKValue;
    OnRoleStateChanged(data.dw_role_id);
}

void RoleRegion::UpdatePlayerRoleAttData(const NET_SIS_avatar_equip_change& data) {
    if (!UpdatePlayerRoleAttData(data.EquipDisplay)) return;
    roleDataListeners.Notify(&RoleDataListener::OnRoleAvatarChanged, data.dw_role_id);
}

void RoleRegion::UpdatePlayerRoleAttData(const NET_SIS_avatar_equip& data) {
    bool changed = false;
    for (const tagEquipDisplay& display : data.sAvatarEquip.sAvatarEquipBase.AvatarEquip) {
        // The |= makes the call for each piece, so none is skipped after a first success.
        // Listeners then hear once, not once per piece.
        changed |= UpdatePlayerRoleAttData(display);
    }
    if (changed) roleDataListeners.Notify(&RoleDataListener::OnRoleAvatarChanged, data.dw_role_id);
}

bool RoleRegion::UpdatePlayerRoleAttData(const tagEquipDisplay& display) {
    if (!playerRoleAttData) return false;
    auto& look = playerRoleAttData->AvatarEquip.sAvatarEquipBase.AvatarEquip;
    // A piece with the same position is replaced wherever it stands. Otherwise the position serves
    // as the index: in a look of 8 entries, an unmatched 3 goes to index 3, and an unmatched 8 is
    // refused.
    const auto held = std::ranges::find(look, display.byDisplayPos, &tagEquipDisplay::byDisplayPos);
    if (held != look.end())
        *held = display;
    else if (display.byDisplayPos < look.size())
        look[display.byDisplayPos] = display;
    else
        return false;
    return true;
}

void RoleRegion::SetPlayerGuild(int32_t guildId, uint8_t position) {
    if (!playerRoleAttData) return;
    playerRoleAttData->dwGuildID = guildId;
    playerRoleAttData->eGuildPos = position;
    // Raised after both fields are set, so that a handler does not see the new guild with the old
    // position.
    Raise(AllegianceChanged{});
}

void RoleRegion::UpdatePlayerRoleAttData(const NET_SIS_get_world_level& data) {
    if (!playerRoleAttData) return;
    playerRoleAttData->nWorldLevel = data.nLevel;
}

void RoleRegion::UpdatePlayerRoleAttData(const marry::NET_SIS_remote_role_divorce& data) {
    if (!playerRoleAttData) return;
    // True if the player is the source of the divorce. For player 7, source 7 and target 9 give
    // former spouse 9 with byPlayer true; source 9 and target 7 give 9 with byPlayer false.
    const bool asked = playerRoleId() == data.src_dw_role_id;
    if (!asked && playerRoleId() != data.desc_dw_role_id) return;
    // playerBaseRoleData is set and cleared together with playerRoleAttData, so the check above
    // covers it too.
    playerBaseRoleData->dwSpouseID = 0;
    Raise(PlayerDivorced{.formerSpouseId = asked ? data.desc_dw_role_id : data.src_dw_role_id, .byPlayer = asked});
}

void RoleRegion::UpdatePlayerRoleAttData(const social::NET_S2C_RoleBrotherInfo& data) {
    if (!playerRoleAttData) return;
    playerRoleAttData->nBrotherhood = data.nBrotherhood;
    playerRoleAttData->nBrotherFriendship = data.nFriendship;
}

void RoleRegion::UpdatePlayerRoleAttData(const NET_SIS_Team_Equip_Info& data) {
    if (playerBaseRoleData && data.dwRoleID == playerRoleId()) {
        // Comes before the write, because playerScore() must still return the old rating.
        Raise(ScoreChanged{.from = playerScore(), .to = data.n32Rating});
        playerBaseRoleData->nRating = data.n32Rating;
    }
    OnRoleStateChanged(data.dwRoleID);
}

void RoleRegion::UpdateBindPhone(int64_t phoneNum) {
    if (playerRoleAttData) playerRoleAttData->n64Phone = phoneNum;
}

void RoleRegion::SetRebirthLevel(uint8_t byRebirthLv) {
    if (playerRoleAttData) playerRoleAttData->byRebirthLv = byRebirthLv;
}

void RoleRegion::UpdateCurrentWeight(const NET_SIS_bag_weight& data) {
    if (data.n16EquipWeight != equipWeight) {
        equipWeight = data.n16EquipWeight;
        // The id 0 stands for the player's role. The two weights are compared separately, so an
        // unchanged one causes no call.
        roleDataListeners.Notify(&RoleDataListener::OnRoleWeightChanged, 0);
    }
    if (data.n16BagWeight != bagWeight) {
        bagWeight = data.n16BagWeight;
        Cache<ItemRegion>().OnBagWeightChanged();
    }
}

void RoleRegion::SetCurrentWeights(int32_t roleWeight, int32_t bagWeight) {
    equipWeight = roleWeight;
    this->bagWeight = bagWeight;
}

void RoleRegion::RefreshRoleAddPointRedpoint() const {
    // Reads through roleDatas, so the redpoint is reported as off while the player's role is not
    // stored there, and also at 0 points.
    Raise(RedpointChanged{"RoleView.RoleAttr.AddPoint", GetAttValue(ActorAttrType::AttPoint) > 0});
}

}  // namespace tyrsk
