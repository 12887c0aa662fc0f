// The HUD's switches and buttons, and how it follows the map.
#include "engine/anim/Animator.h"
#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "gameBase/UIKit/UIOnlyShowInSpecificSceneType.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/settings/AppConsole.h"
#include "gameCore/ui/GameConfirmBoxManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameViewManager.h"
#include "gameCore/ui/dialogs/MenuPopup.h"
#include "gameCore/ui/tips/GameTextPopupBox.h"
#include "gameCore/ui/tips/GameTextScoreChange.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/map/Map.h"

namespace tyrsk {
namespace {

constexpr int32_t kSkillLevelsPerGroup = 100;
constexpr int32_t kMarkMapSkillGroup = 10106;

bool IsTimedMap(int32_t sceneType) {
    return sceneType == Constants::kSceneTypeDungeon || sceneType == 34 || sceneType == 40;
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

    // TODO(items): hide itemPopupBox
}

void GameUI::AfterGameSceneChanged(const config::SceneTmpl& sceneTmpl) {
    for (auto* part : GetNode()->AllInChildren<UIOnlyShowInSpecificSceneType>(Inactive::Include)) {
        part->SetActive(part->ContainsSceneType(sceneTmpl.SceneType));
    }
    ShowPart(leftMapTime, IsTimedMap(sceneTmpl.SceneType));
    // TODO(quests): the QuestPanel of questPanel gets ShowSceneQuest(sceneTmpl.instanceQuest)
}

void GameUI::OnUpdateUiModeBySceneMode() {
    // TODO(scene): uiMode = the map's SceneMode; the StateImage "btnSwitchMode" under uiModeNormal gets state 0 on home
    // land, else 1
    ShowUiMode(uiMode > 0);
}

void GameUI::OnSwitchUiModeClicked() {
    // TODO(scene): on home land that is not DataCache::IsSelefHomeLand, only Tip::Show("其他玩家的家园无法建造！", 3)
    ++uiMode;
    ShowUiMode(uiMode % 2 != 0);
    // TODO(scene): the map's SceneMode = uiMode % 2
}

void GameUI::ShowUiMode(bool building) {
    uiModeNormal->SetActive(!building);
    uiModeBuild->SetActive(building);
}

// Quests and guides

void GameUI::ChooseQuestOrGuidePanel() {
    const GAMECFG& settings = GAMECFG::Instance();
    ShowPart(questPanel, settings.enableQuest);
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
    // TODO(quests): return when GuidePanel::IsNoGuide()
    ShowPart(guidePanel, true);
}

void GameUI::DisableGuidePanel() {
    ShowPart(guidePanel, false);
}

void GameUI::SetTutorialFinger([[maybe_unused]] Node* target) {
    // TODO(quests): show tutorialFinger and point it at the target
}

void GameUI::HideTutorialFinger() {
    // TODO(quests): clear the target of tutorialFinger and hide it
}

void GameUI::OnClickBtnExplore() {
    OpenView("ExploreView");
}

// The player's controls

void GameUI::ShowControl([[maybe_unused]] bool show) {
    // TODO(player): ShowPart(playerController, show)
}

void GameUI::ShowSpecialOperationPanel([[maybe_unused]] bool show) {
    // TODO(player): show or hide specialOperationPanel
}

void GameUI::ShowPlainButton(bool show) {
    ShowPart(btnPlain, show);
}

void GameUI::OnPlainButtonClick() {
    ShowSpecialOperationPanel(true);
}

void GameUI::ShowOperateButton(int32_t skillId) {
    if (!operateButton) return;
    operateSkillId = skillId / kSkillLevelsPerGroup;
    operateButton->SetActive(skillId != 0);
}

void GameUI::OnOperateButtonClick() {
    if (operateSkillId != kMarkMapSkillGroup) return;
    // TODO(scene): the view "SceneMapView", if found, gets AddOrUpdateMarkPoint at the look-at point's local position
}

void GameUI::OnAutoFightClicked() {
    // TODO(player): start or stop automatic fighting; on a map without monster positions
    // Tip::Show("当前场景不支持挂机!", 3)
}

void GameUI::RefreshAutoFightStateShow() {
    // TODO(player): the StateImage of btnAutoFight gets state 1 while the player's unit fights automatically, else 0
}

void GameUI::OnAutoSelectNextEnemyTargetClicked([[maybe_unused]] float sameSelectTimeInterval) {
    // TODO(player): the player's unit gets TryAutoSelectNextEnemyTarget(sameSelectTimeInterval, false)
}

void GameUI::ShowLocatePlayerButton(bool show) {
    ShowPart(btnLocatePlayer, show);
}

void GameUI::LocatePlayer() {
    // TODO(scene): lock the camera's look-at point onto the player's unit
    ShowLocatePlayerButton(false);
}

void GameUI::ShowQuitControllButton(bool show) {
    ShowPart(quitControllButton, show);
}

void GameUI::QuitControll() {
    // TODO(scene): GameScene::SetControllActor(the player's role id)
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
    ShowPart(btnFetus, !DataCache::Instance().Fetuses().empty());
}

void GameUI::ShowPetCatchingSuccess() {
    if (showPetCatching) showPetCatching->Play("pet_showPorgress_success");
}

void GameUI::ShowPetCatchingFailed() {
    if (showPetCatching) showPetCatching->Play("pet_showPorgress_failed");
}

void GameUI::ChangeScore(float start, float target) {
    if (textScoreChange) textScoreChange->SetNumber(start, target);
}

void GameUI::RefreshShowBagFull() {
    ShowPart(bagFullShow, DataCache::Instance().GetCurrentItemsContainerSpace(Constants::EICT_Bag) == 0);
}

void GameUI::ShowUseItemRemind([[maybe_unused]] const std::shared_ptr<GameItemGrid>& grid) {
    // TODO(items): hand the slot to useItemRemind
}

// Home land

void GameUI::OnBtnHDZClicked() {
    // TODO(scene): on another player's home land only Tip::Show("其他玩家的家园无法打开打开混沌珠！", 3); on a map
    // whose unusable is 1 only the tip "SceneUnusableTip" of the text table
    OpenView("HunDunView");
}

void GameUI::OnSpellMatrixClicked() {
    OpenView("SpellMatrixView");
}

// Teams

void GameUI::OnBtnTeamClicked() {
    OpenView(DataCache::Instance().playerTeamId() != 0 ? "TeamView" : "TeamListView");
}

void GameUI::ShowTeamAcceptNotify(bool isAccept) {
    isAcceptNotify = isAccept;
    ShowPart(btnNotifyTeamAccept, true);
    // TODO(social): clear the pending list of the other kind's box, TeamInviteView when isAccept, else TeamAcceptView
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
    NetManager::Send(C2S_StopState{.state = stateIdx, .nRoleId = DataCache::Instance().ControllorId()});
}

void GameUI::OnLeaveMap() {
    NetManager::Send(map::NET_C2G_REQUEST_LEAVE_INSTANCE{});
}

void GameUI::BackToLoginScene(const std::string&) {
    AppConsole::Instance().SendCommand("/loadscene login");
}

}  // namespace tyrsk
