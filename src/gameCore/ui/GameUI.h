#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Any.h"
#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

// Nearly every file of the game includes this one: keep it to forward declarations.

namespace config {
struct SceneTmpl;
}

namespace engine {
class Animator;
class Box;
class Button;
class Canvas;
class LayoutTemplate;
}  // namespace engine

namespace tyrsk {

class ChatSimpleView;
class EntityOperate;
class GameConfirmBox;
class GameConfirmBoxManager;
class GameFloatingFadeTips;
class GameFloatingTips;
class GameItemCompareBox;
class GameItemGrid;
class GameItemPopupBox;
class GameScrollerTip;
class GameTextPopupBox;
class GameTextRecords;
class GameTextScoreChange;
class GameView;
class GameViewManager;
class MenuPopup;
class NearNpcShow;
class PlayerController;
class PlayerHeadPanel;
class Redpoint;
class RedpointSystem;
class SceneTouch;
class SpecialOperationPanel;
class TargetHeadPanel;
class TutorialFinger;
class UseItemRemind;

/// The root of the in-game interface: the HUD, the views, the confirmation boxes and the red dots. It lives from the
/// first map to the return to the login scene. An operation on a part that the layout lacks does nothing.
class GameUI : public Component {
public:
    GameUI();
    ~GameUI() override;

    /// Empty outside the game. It is set before the OnCreate of the root's parts.
    static Ref<GameUI> Instance();
    /// From the layout "ui/gameui" or "ui/gameui_pc". Logs an error when there is a root already.
    static void CreateInstance(const LayoutTemplate& layout);
    static void DestoryInstance();

    // Views; see GameViewManager.

    /// As OpenView, and nothing outside the game.
    static void Open(const std::string& viewName, const Any& param);
    static void Open(const std::string& viewNameAndParam);

    /// The view of that class, open or hidden. Null outside the game, and for one that is neither pre-placed nor opened
    /// yet.
    template <class T>
    static T* Loaded() {
        return static_cast<T*>(FirstView(&IsA<T>, false));
    }
    /// The same, but null for one that is closed or closing.
    template <class T>
    static T* Opened() {
        return static_cast<T*>(FirstView(&IsA<T>, true));
    }
    /// Closes every view of that class that is open.
    template <class T>
    static void Close() {
        while (T* view = Opened<T>()) view->Close();
    }
    /// By name. Never loads either.
    GameView* FindView(std::string_view viewName);
    template <class T>
    T* FindView(std::string_view viewName) {
        return dynamic_cast<T*>(FindView(viewName));
    }
    bool IsViewOpened(std::string_view viewName);
    void OpenView(const std::string& viewName, const Any& param);
    /// "ViewName", or "ViewName:parameter" for a parameter that is a text.
    void OpenView(const std::string& viewNameAndParam);
    void CloseView(std::string_view viewName);
    void OpenOrCloseView(const std::string& viewName, const Any& param = {});

    // Confirmation boxes; see GameConfirmBoxManager.

    /// The callback fills the box in and may refuse. It runs frames later when the box has to be loaded: capture a Ref.
    void OpenConfirmBox(const std::string& confirmBoxName, std::function<bool(GameConfirmBox*)> confirmBoxBeforeOpend);
    void OpenConfirmBox(const std::string& confirmBoxName);
    /// Never loads: null for a box that is neither pre-placed nor opened yet.
    template <class T>
    T* GetConfirmBox() {
        return static_cast<T*>(FindConfirmBox([](GameConfirmBox* box) { return dynamic_cast<T*>(box) != nullptr; }));
    }

    // Red dots; see RedpointSystem.

    void RegisterRedpoint(const std::string& key, Redpoint* rp);
    bool UnregisterRedpoint(const std::string& key, Redpoint* rp);
    void OpenRedpoint(const std::string& key);
    bool IsRedpointOpen(std::string_view key) const;
    void CloseRedpoint(const std::string& key);
    /// Asks for one run of the costly red-dot checks, which run once a second at most. Equal pending keys count once.
    void PushRedCheck(const std::string& key);

    // Map changes

    void BeforeGameSceneChanged(uint8_t crossSceneType);
    void AfterGameSceneChanged(const config::SceneTmpl& sceneTmpl);
    void OnUpdateUiModeBySceneMode();

    // Switches of the display

    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    void ShowControl(bool show);
    void EnableQuestPanel();
    void DisableQuestPanel();
    /// Leaves the panel as it is once the player has outgrown the guide.
    void EnableGuidePanel();
    void DisableGuidePanel();
    void ShowSpecialOperationPanel(bool show);
    void ShowPetCatchingSuccess();
    void ShowPetCatchingFailed();
    /// `isAccept`: someone asks to join the player's team, rather than invites the player.
    void ShowTeamAcceptNotify(bool isAccept);
    void HideTeamAcceptNotify();
    void ShowLocatePlayerButton(bool show);
    void ShowQuitControllButton(bool show);
    void ShowPlainButton(bool show);
    /// 0 hides the button.
    void ShowOperateButton(int32_t skillId);
    void RefreshShowBagFull();
    void RefreshFetusBtn();
    void RefreshAutoFightStateShow();
    void ChangeScore(float start, float target);
    void ShowUseItemRemind(const std::shared_ptr<GameItemGrid>& grid);
    void SetTutorialFinger(Node* target);
    void HideTutorialFinger();

    // Requests

    /// The other role's view opens when the server answers.
    void TryOpenOtherRoleView(int32_t roleId);
    void TryOpenOtherRoleDiscipleView(int32_t roleId, int32_t ownerID);
    void StopState(int32_t stateIdx);
    void BackToLoginScene(const std::string& error);

    // Buttons of the HUD

    void OpenTeamNotifyConfirm();
    void ChangeFoldFuncList();
    void LocatePlayer();
    void QuitControll();
    void OnBtnTeamClicked();
    void OnSwitchUiModeClicked();
    void OnBtnSkillClicked();
    void OnBtnHDZClicked();
    void OnBtnFetusClicked();
    void OnClickBtnExplore();
    void OnBtnClickTestLoadSkeleton();
    void OnSpellMatrixClicked();
    void OnOperateButtonClick();
    void OnPlainButtonClick();
    void OnAutoSelectNextEnemyTargetClicked(float sameSelectTimeInterval);
    void OnAutoFightClicked();
    void OnLeaveMap();

    // The frame, which every layout of the root has.

    Ref<Canvas> staticCanvas;
    /// Beneath the HUD, for what follows the map.
    Ref<Canvas> sceneCanvas;
    /// The HUD.
    Ref<Node> mainUINode;
    Ref<Node> uiModeNormal;
    Ref<Node> uiModeBuild;
    Ref<GameViewManager> viewManager;
    Ref<GameConfirmBoxManager> confirmBoxManager;

    // The parts that the areas add to the layout's slots (docs/windows.md).

    Ref<MenuPopup> menuPopup;
    Ref<GameTextPopupBox> textPopupBox;
    Ref<GameFloatingTips> floatingTips;
    Ref<GameFloatingFadeTips> floatingFadeTips;
    Ref<GameScrollerTip> scrollerTip;
    /// The column at the foot of the screen in which broadcasts and the like stand.
    Ref<Box> notices;
    Ref<GameTextRecords> textRecords;
    Ref<GameTextScoreChange> textScoreChange;
    Ref<SceneTouch> sceneTouch;
    Ref<PlayerController> playerController;
    Ref<TargetHeadPanel> targetHeadPanel;
    Ref<SpecialOperationPanel> specialOperationPanel;
    Ref<PlayerHeadPanel> playerHeadPanel;
    Ref<Animator> showPetCatching;
    Ref<GameItemPopupBox> itemPopupBox;
    Ref<GameItemCompareBox> itemCompareBox;
    Ref<UseItemRemind> useItemRemind;
    Ref<ChatSimpleView> mSimpleChatView;
    Ref<EntityOperate> entityOperate;
    Ref<Node> questPanel;
    Ref<Node> guidePanel;
    Ref<NearNpcShow> nearNpcShow;
    Ref<TutorialFinger> tutorialFinger;

    // Buttons and badges

    Ref<Animator> funcListAnimator;
    Ref<Button> btnNotifyTeamAccept;
    Ref<Button> btnAutoFight;
    Ref<Button> operateButton;
    Ref<Node> bagFullShow;
    Ref<Node> btnLocatePlayer;
    Ref<Node> btnPlain;
    Ref<Node> btnFetus;
    Ref<Node> quitControllButton;
    Ref<Node> leftMapTime;

private:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void FitScreen();
    void ChooseQuestOrGuidePanel();
    void CheckRedPointQueue();
    void ShowUiMode(bool building);
    template <class T>
    static bool IsA(GameView* view) {
        return dynamic_cast<T*>(view) != nullptr;
    }
    static GameView* FirstView(bool (*matches)(GameView*), bool mustBeOpen);
    GameConfirmBox* FindConfirmBox(bool (*matches)(GameConfirmBox*)) const;

    std::unique_ptr<RedpointSystem> redpointSystem;
    std::deque<std::string> redPointCheckQueue;
    float curDt = 0;  // gathered towards the next red-dot check
    int fittedWidth = 0;
    int fittedHeight = 0;
    int32_t uiMode = 0;
    int32_t operateSkillId = 0;
    bool isAcceptNotify = false;
};

}  // namespace tyrsk
