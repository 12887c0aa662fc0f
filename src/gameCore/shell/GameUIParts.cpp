// Connects GameUI with the parts that other areas add to the HUD.
#include "Zevrin.CoreModule/Logger.h"
#include "engine/anim/Animator.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "gameBase/CTools.h"
#include "gameBase/HotFix.h"
#include "gameCore/character/head/PlayerHeadPanel.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/home/land/EntityOperate.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/items/UseItemRemind.h"
#include "gameCore/login/sdk/SDKCallBack.h"
#include "gameCore/quests/guides/TutorialFinger.h"
#include "gameCore/quests/npc/NearNpcShow.h"
#include "gameCore/social/chat/ChatSimpleView.h"
#include "gameCore/ui/GameConfirmBoxManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameViewManager.h"
#include "gameCore/ui/dialogs/MenuPopup.h"
#include "gameCore/ui/tips/GameFloatingFadeTips.h"
#include "gameCore/ui/tips/GameFloatingTips.h"
#include "gameCore/ui/tips/GameScrollerTip.h"
#include "gameCore/ui/tips/GameTextPopupBox.h"
#include "gameCore/ui/tips/GameTextRecords.h"
#include "gameCore/ui/tips/GameTextScoreChange.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/hud/SpecialOperationPanel.h"
#include "gameCore/world/player/hud/TargetHeadPanel.h"
#include "gameCore/world/scene/SceneTouch.h"

namespace tyrsk {

COMPONENT(GameUI, Component) {
    FIELD(staticCanvas, sceneCanvas, mainUINode, uiModeNormal, uiModeBuild, viewManager, confirmBoxManager);
    OPTIONAL(funcListAnimator, btnNotifyTeamAccept, btnAutoFight, operateButton, bagFullShow, btnLocatePlayer, btnPlain,
             btnFetus, quitControllButton);

    OPTIONAL(menuPopup, textPopupBox, floatingTips, floatingFadeTips, scrollerTip, textRecords, textScoreChange,
             notices);

    OPTIONAL(sceneTouch);

    OPTIONAL(playerController);

    OPTIONAL(targetHeadPanel, specialOperationPanel);

    OPTIONAL(playerHeadPanel, showPetCatching);

    OPTIONAL(itemPopupBox, itemCompareBox, useItemRemind);

    OPTIONAL(mSimpleChatView);

    OPTIONAL(entityOperate);

    OPTIONAL(questPanel, guidePanel, nearNpcShow, tutorialFinger);

    HANDLER_AS(OpenView, static_cast<void (GameUI::*)(const std::string&)>(&GameUI::OpenView));
    HANDLER_AS(OpenConfirmBox, static_cast<void (GameUI::*)(const std::string&)>(&GameUI::OpenConfirmBox));
    HANDLER(OpenTeamNotifyConfirm, ChangeFoldFuncList, LocatePlayer, QuitControll, StopState, OnBtnTeamClicked,
            OnSwitchUiModeClicked, OnBtnSkillClicked, OnBtnHDZClicked, OnBtnFetusClicked, OnClickBtnExplore,
            OnBtnClickTestLoadSkeleton, OnSpellMatrixClicked, OnOperateButtonClick, OnPlainButtonClick,
            OnAutoSelectNextEnemyTargetClicked, OnAutoFightClicked, OnLeaveMap);
}

void GameUI::OnCreate() {
    SDKCallBack::Instance().logoutCallback = {this, [this](const std::string& error) { BackToLoginScene(error); }};
    ShowLocatePlayerButton(false);
    leftMapTime = CTools::TryGetChild(&*mainUINode, "LeftMapTip");
}

void GameUI::OnStart() {
    FitScreen();
    if (targetHeadPanel) targetHeadPanel->SetTarget(nullptr);
    RefreshShowBagFull();
    RefreshFetusBtn();
    Cache<RoleRegion>().RefreshRoleAddPointRedpoint();
    ChooseQuestOrGuidePanel();
    if (!HotFix::Current()) Logger::Error("HotFix.Current is null!");
    HotFix::Call("OnGameUILoaded");
}

}  // namespace tyrsk
