// The HUD's switches and buttons, and its changes between maps.
#include "engine/anim/Animator.h"
#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gameBase/CTools.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/UIKit/UIOnlyShowInSpecificSceneType.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/regions/FetusRegion.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/items/UseItemRemind.h"
#include "gameCore/login/LoadLoginScene.h"
#include "gameCore/quests/guides/GuidePanel.h"
#include "gameCore/quests/guides/TutorialFinger.h"
#include "gameCore/quests/tracker/QuestPanel.h"
#include "gameCore/social/team/TeamOffers.h"
#include "gameCore/ui/GameConfirmBoxManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameViewManager.h"
#include "gameCore/ui/dialogs/MenuPopup.h"
#include "gameCore/ui/tips/GameTextPopupBox.h"
#include "gameCore/ui/tips/GameTextScoreChange.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/hud/SpecialOperationPanel.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/VisualFieldEntity.h"
#include "gameCore/world/scene/mapviews/SceneMapView.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/map/Map.h"

namespace tyrsk {
namespace {

/// A short skill id.
constexpr int32_t kMarkMapSkill = 10106;

bool IsTimedMap(int32_t sceneType) {
    return sceneType == Constants::kSceneTypeDungeon || sceneType == 34 || sceneType == 40;
}

bool IsVisitingHome() {
    const GameScene* scene = GameScene::Current();
    return scene && scene->IsInHomeScene() && !Cache<TeamRegion>().IsSelefHomeLand();
}

template <class Part>
void ShowPart(const Ref<Part>& part, bool show) {
    if (part) part->SetActive(show);
}

}  // namespace

// Map changes

void GameUI::BeforeGameSceneChanged(uint8_t) {
    viewManager->BeforeGameSceneChangedCloseAll();
    confirmBoxManager->CloseAll();
    if (textPopupBox) textPopupBox->Hide();
    if (menuPopup) menuPopup->Hide();
    HideItemTooltips();
}

void GameUI::AfterGameSceneChanged(const config::SceneTmpl& sceneTmpl) {
    for (auto* part : GetNode()->AllInChildren<UIOnlyShowInSpecificSceneType>(Inactive::Include)) {
        part->SetActive(part->ContainsSceneType(sceneTmpl.SceneType));
    }
    ShowPart(leftMapTime, IsTimedMap(sceneTmpl.SceneType));
    if (auto* panel = questPanel ? questPanel->Get<QuestPanel>() : nullptr)
        panel->ShowSceneQuest(sceneTmpl.instanceQuest);
}

void GameUI::OnUpdateUiModeBySceneMode() {
    const GameScene* scene = GameScene::Current();
    uiMode = scene ? scene->SceneMode : 0;
    if (auto* mark = CTools::TryGetChildComponent<StateImage>(&*uiModeNormal, "btnSwitchMode")) {
        mark->SetState(scene && scene->IsInHomeScene() ? 0 : 1);
    }
    ShowUiMode(uiMode > 0);
}

void GameUI::OnSwitchUiModeClicked() {
    if (IsVisitingHome()) return Tip::Show("其他玩家的家园无法建造！");
    ++uiMode;
    ShowUiMode(uiMode % 2 != 0);
    if (GameScene* scene = GameScene::Current()) scene->SceneMode = uint8_t(uiMode % 2);
}

void GameUI::ShowUiMode(bool building) {
    uiModeNormal->SetActive(!building);
    uiModeBuild->SetActive(building);
}

// Quests and guides

void GameUI::ChooseQuestOrGuidePanel() {
    const GAMECFG& settings = GAMECFG::Instance();
    settings.enableQuest ? EnableQuestPanel() : DisableQuestPanel();
    if (!settings.enableQuest && settings.enableGuide) {
        EnableGuidePanel();
    } else {
        DisableGuidePanel();
    }
}

void GameUI::EnableQuestPanel() {
    ShowPart(questPanel, true);
}

void GameUI::DisableQuestPanel() {
    ShowPart(questPanel, false);
}

void GameUI::EnableGuidePanel() {
    if (!GuidePanel::IsNoGuide()) ShowPart(guidePanel, true);
}

void GameUI::DisableGuidePanel() {
    ShowPart(guidePanel, false);
}

void GameUI::SetTutorialFinger(Node* target) {
    if (tutorialFinger) tutorialFinger->SetTarget(target);
    ShowPart(tutorialFinger, true);
}

void GameUI::HideTutorialFinger() {
    if (tutorialFinger) tutorialFinger->SetTarget(nullptr);
    ShowPart(tutorialFinger, false);
}

void GameUI::OnClickBtnExplore() {
    OpenView("ExploreView");
}

// The player's controls

void GameUI::ShowControl(bool show) {
    ShowPart(playerController, show);
}

void GameUI::ShowSpecialOperationPanel(bool show) {
    if (!specialOperationPanel) return;
    if (show) {
        specialOperationPanel->Show();
    } else {
        specialOperationPanel->Hide();
    }
}

void GameUI::ShowPlainButton(bool show) {
    ShowPart(btnPlain, show);
}

void GameUI::OnPlainButtonClick() {
    ShowSpecialOperationPanel(true);
}

void GameUI::ShowOperateButton(int32_t skillId) {
    if (!operateButton) return;
    operateSkillId = ShortId(skillId);
    operateButton->SetActive(skillId != 0);
}

void GameUI::OnOperateButtonClick() {
    if (operateSkillId != kMarkMapSkill) return;
    const GameScene* scene = GameScene::Current();
    auto* view = GameUI::Loaded<SceneMapView>();
    if (!scene || !view) return;
    const Vec3& point = scene->LookAtPoint->Position();
    view->AddOrUpdateMarkPoint(point.x, point.y, point.z);
}

void GameUI::OnAutoFightClicked() {
    CPlayerEntity* player = GameScene::CurrentPlayer();
    if (!player) return;
    if (player->IsInAutoFight()) {
        player->StopLogicState();
    } else if (GameScene::Current()->HadFindMonsterPosition()) {
        player->StartAutoFight();
    } else {
        Tip::Show("当前场景不支持挂机!");
    }
}

void GameUI::RefreshAutoFightStateShow() {
    StateImage* look = btnAutoFight ? btnAutoFight->GetNode()->FindInChildren<StateImage>() : nullptr;
    const CPlayerEntity* player = GameScene::CurrentPlayer();
    if (look) look->SetState(player && player->IsInAutoFight() ? 1 : 0);
}

void GameUI::OnAutoSelectNextEnemyTargetClicked(float sameSelectTimeInterval) {
    CPlayerEntity* player = GameScene::CurrentPlayer();
    if (player && !player->TryAutoSelectNextEnemyTarget(sameSelectTimeInterval, false) && !player->currentTarget())
        Tip::Show("附近没有敌人");
}

void GameUI::ShowLocatePlayerButton(bool show) {
    ShowPart(btnLocatePlayer, show);
}

void GameUI::LocatePlayer() {
    if (const CPlayerEntity* player = GameScene::CurrentPlayer())
        GameScene::Current()->LookAtPoint->SetLockTarget(player->Trans);
    ShowLocatePlayerButton(false);
}

void GameUI::ShowQuitControllButton(bool show) {
    ShowPart(quitControllButton, show);
}

void GameUI::QuitControll() {
    if (GameScene* scene = GameScene::Current()) scene->SetControllActor(Cache<RoleRegion>().playerRoleId());
}

// The character, its pets and its items

void GameUI::OnBtnSkillClicked() {
    OpenView("RoleSKillView");
}

void GameUI::OnBtnClickTestLoadSkeleton() {
    OpenView("BreakThroughPhysiquePassView");
}

void GameUI::OnBtnFetusClicked() {
    OpenView("FetusListView");
}

void GameUI::RefreshFetusBtn() {
    ShowPart(btnFetus, !Cache<FetusRegion>().Fetuses().empty());
}

ON(FetusListChanged) {
    if (const auto ui = GameUI::Instance()) ui->RefreshFetusBtn();
}

void GameUI::ShowPetCatchingSuccess() {
    if (showPetCatching) showPetCatching->Play("pet_showPorgress_success");
}

void GameUI::ShowPetCatchingFailed() {
    if (!showPetCatching) return;
    if (auto* text = CTools::TryGetChildComponent<Label>(showPetCatching->GetNode(), "failure")) {
        text->SetText(StringConfig::GetValue("PetCatchingFailed"));
    }
    showPetCatching->Play("pet_showPorgress_failed");
}

void GameUI::ChangeScore(float start, float target) {
    if (textScoreChange) textScoreChange->SetNumber(start, target);
}

ON(ScoreChanged) {
    if (const auto ui = GameUI::Instance())
        ui->ChangeScore(static_cast<float>(event.from), static_cast<float>(event.to));
}

void GameUI::RefreshShowBagFull() {
    const auto [empty, total] = Cache<ItemRegion>().GetItemsContainerSpaceInfo(Constants::EICT_Bag);
    ShowPart(bagFullShow, total > 0 && empty == 0);
}

ON(BagSpaceChanged) {
    if (const auto ui = GameUI::Instance()) ui->RefreshShowBagFull();
}

void GameUI::ShowUseItemRemind(const std::shared_ptr<GameItemGrid>& grid) {
    if (useItemRemind) useItemRemind->Show(grid);
}

// Home land

void GameUI::OnBtnHDZClicked() {
    if (IsVisitingHome()) return Tip::Show("其他玩家的家园无法打开打开混沌珠！");
    if (!GameScene::RefusesUse()) OpenView("HunDunView");
}

void GameUI::OnSpellMatrixClicked() {
    OpenView("SpellMatrixView");
}

// Teams

void GameUI::OnBtnTeamClicked() {
    OpenView(Cache<RoleRegion>().playerTeamId() != 0 ? "TeamView" : "TeamListView");
}

void GameUI::ShowTeamAcceptNotify(bool isAccept) {
    isAcceptNotify = isAccept;
    ShowPart(btnNotifyTeamAccept, true);
    isAccept ? GetConfirmBox<TeamInviteView>()->ClearData() : GetConfirmBox<TeamAcceptView>()->ClearData();
}

void GameUI::HideTeamAcceptNotify() {
    ShowPart(btnNotifyTeamAccept, false);
}

void GameUI::OpenTeamNotifyConfirm() {
    OpenConfirmBox(isAcceptNotify ? "TeamAcceptView" : "TeamInviteView");
}

// The list of functions

void GameUI::ChangeFoldFuncList() {
    if (funcListAnimator) funcListAnimator->SetInteger("st", funcListAnimator->GetInteger("st") == 0 ? 1 : 0);
}

// Requests

void GameUI::TryOpenOtherRoleView(int32_t roleId) {
    TryOpenOtherRoleDiscipleView(0, roleId);
}

void GameUI::TryOpenOtherRoleDiscipleView(int32_t roleId, int32_t ownerID) {
    NetManager::Send(NET_SIC_get_remote_role_equip_info{.dw_role_id = ownerID, .dw_hero_id = roleId});
}

void GameUI::StopState(int32_t stateIdx) {
    NetManager::Send(C2S_StopState{.state = stateIdx, .nRoleId = Cache<RoleRegion>().ControllorId()});
}

void GameUI::OnLeaveMap() {
    NetManager::Send(map::NET_C2G_REQUEST_LEAVE_INSTANCE{});
}

void GameUI::BackToLoginScene(const std::string&) {
    LoadLoginScene();
}

}  // namespace tyrsk
