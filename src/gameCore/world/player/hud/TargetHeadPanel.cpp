#include "gameCore/world/player/hud/TargetHeadPanel.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/text/RichText.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/GameBuffData.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/SpellMatrixRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/hud/BuffListPanels.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/dulm/Formations.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {
namespace {

/// Resources and similar units show their HP in percent, and have no MP bar.
bool HidesNumbers(const CEntity& unit) {
    constexpr int32_t kFirstResourceType = 1000;
    return unit.monsterTmpl && unit.monsterTmpl->type2 >= kFirstResourceType;
}

}  // namespace

COMPONENT(TargetHeadPanel, Component) {
    FIELD(roleName, roleLevel, headIcon, pkMode, hpBar, mpBar, hpBarTextInfo, mpBarTextInfo, buffListPanel,
          stateControl);
    HANDLER(OnHeadIconClicked, OnPkModeChanged, OnStateClick, ShowNull);
}

TargetHeadPanel* TargetHeadPanel::Showing(int32_t unitId) {
    const Ref<GameUI> ui = GameUI::Instance();
    TargetHeadPanel* panel = ui ? ui->targetHeadPanel.Get() : nullptr;
    return panel && panel->targetActor && panel->targetActor->uid == unitId ? panel : nullptr;
}

void TargetHeadPanel::OnCreate() {
    Cache<SpellMatrixRegion>().AddSpellMatrixListener(this);
    DataPool::Instance().AddRoleNameListener(this);
}

void TargetHeadPanel::OnRoleNameUpdated(int32_t roleId, const std::string&) {
    if (targetActor && targetActor->lootBelong == roleId) RefreshNameText();
}

void TargetHeadPanel::UpdateOrAddspellMatrix(int32_t) {
    if (targetActor) RefreshPkMode();
}

void TargetHeadPanel::SetTarget(CEntity* ta) {
    targetActor = ta;
    Refresh();
    RefreshBuff();
}

int32_t TargetHeadPanel::targetActorId() const {
    return targetActor ? targetActor->uid : 0;
}

void TargetHeadPanel::OnUpdate() {
    if (!targetActor) return Hide();                                               // the target has left the map
    if (!roleName->Text().starts_with(targetActor->actorName)) RefreshNameText();  // a role's name may arrive later
}

void TargetHeadPanel::Refresh() {
    if (!targetActor) return Hide();
    Show();
    RefreshHeadIcon();
    RefreshPkMode();
    RefreshNameText();
    RefreshLevelText();
    RefreshHpBar();
    RefreshMpBar();
}

void TargetHeadPanel::Show() {
    SetActive(true);
    stateControl->SetActive(targetActor->IsSelfDisciple());
    if (!targetActor->IsSelfDisciple()) return;
    if (const auto role = Cache<RoleRegion>().GetRoleData(targetActor->uid)) stateControl->SetState(role->eFightState);
}

void TargetHeadPanel::RefreshHeadIcon() {
    if (targetActor->monsterTmpl) {
        headIcon->Show(targetActor->monsterTmpl->icon);
    } else if (targetActor->IsRoleActor()) {
        headIcon->Show(std::span<const int16_t>(targetActor->nAppearance));
    }
}

bool TargetHeadPanel::IsFormation() const {
    constexpr int32_t kFormationType = 16;
    return targetActor->IsMonster() && targetActor->monsterTmpl && targetActor->monsterTmpl->type2 == kFormationType;
}

void TargetHeadPanel::RefreshPkMode() {
    const bool own = IsFormation() && targetActor->monsterHost == Cache<RoleRegion>().playerRoleId();
    const auto formation = own ? Cache<SpellMatrixRegion>().GetSpellMatrix(targetActor->nZhenFaId) : nullptr;
    pkMode->SetActive(formation != nullptr);
    if (formation) pkMode->SetValueSilently(formation->byPkState);
}

void TargetHeadPanel::RefreshNameText() {
    if (!targetActor) return;
    const auto owner = DataPool::Instance().RequestRoleName(targetActor->lootBelong);
    roleName->SetText(owner ? Format("{0}<color=#fff500>({1}的归属)", targetActor->actorName, AsWritten(*owner))
                            : targetActor->actorName);
}

void TargetHeadPanel::RefreshLevelText() {
    if (targetActor->level == lev) return;
    lev = targetActor->level;
    roleLevel->SetText(Format("Lv.{0}", lev));
}

void TargetHeadPanel::RefreshHpBar() {
    const int64_t hp = targetActor->hp, hpMax = targetActor->hpMax;
    hpBarTextInfo->SetText(HidesNumbers(*targetActor) ? Format("{0}%", hpMax != 0 ? hp * 100 / hpMax : 0)
                                                      : Format("{0}/{1}", hp, hpMax));
    hpBar->SetFillAmount(targetActor->hpPercent);
}

void TargetHeadPanel::RefreshMpBar() {
    mpBar->GetNode()->Parent()->SetActive(targetActor->mpMax > 0 && !HidesNumbers(*targetActor));
    mpBarTextInfo->SetText(Format("{0}/{1}", targetActor->mp, targetActor->mpMax));
    mpBar->SetFillAmount(targetActor->mpPercent);
}

void TargetHeadPanel::RefreshBuff() {
    if (targetActor) buffListPanel->SetBuffList(targetActor->buffList);
}

void TargetHeadPanel::ShowNull() {
    if (CPlayerEntity* player = GameScene::CurrentPlayer()) player->SetCurrentTarget(nullptr, false);
}

void TargetHeadPanel::OnPkModeChanged() {
    if (!targetActor) return;
    if (const auto formation = Cache<SpellMatrixRegion>().GetSpellMatrix(targetActor->nZhenFaId)) {
        NetManager::Send(dulm::C2S_ChangeZhenFaPkState{.nId = formation->nId, .byPkState = uint8_t(pkMode->Value())});
    }
    RefreshPkMode();  // shows the old mode until the server agrees
}

void TargetHeadPanel::OnDismantleClicked() {
    if (const auto formation = Cache<SpellMatrixRegion>().GetSpellMatrix(targetActor->nZhenFaId)) {
        NetManager::Send(dulm::C2S_RemoveZhenFa{.nId = formation->nId});
    }
}

void TargetHeadPanel::OnStateClick() {
    if (!targetActor) return;
    const auto role = Cache<RoleRegion>().GetRoleData(targetActor->uid);
    const bool resting = role && role->eFightState == Constants::EHS_Rest;
    NetManager::Send(pet::NET_SIC_pet_start_fighting{.dwPetId = targetActor->uid,
                                                     .eState = resting ? Constants::EHS_Fight : Constants::EHS_Rest});
}

void TargetHeadPanel::SetDiscipleState(uint8_t state) {
    if (const auto role = Cache<RoleRegion>().GetRoleData(targetActor->uid)) {
        NetManager::Send(pet::NET_SIC_pet_start_fighting{.dwPetId = role->dwId, .eState = state});
    }
}

}  // namespace tyrsk
