// Creates GameUI and connects it to its services. Most methods that use the parts of the HUD are in shell/.
#include "gameCore/ui/GameUI.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/anim/Animator.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/render/Screen.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Grid.h"
#include "engine/ui/PointerRouter.h"
#include "gameBase/CTools.h"
#include "gameBase/HotFix.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/ui/GameConfirmBox.h"
#include "gameCore/ui/GameConfirmBoxManager.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/GameViewManager.h"
#include "gameCore/ui/RedpointSystem.h"
#include "gameCore/ui/tips/GameFloatingFadeTips.h"
#include "gameCore/ui/tips/GameFloatingTips.h"
#include "gameCore/ui/tips/GameScrollerTip.h"
#include "gameCore/ui/tips/GameTextRecords.h"

namespace tyrsk {
namespace {

constexpr float kCheckRedDt = 1;

}  // namespace

GameUI::GameUI() : redpointSystem(std::make_unique<RedpointSystem>()) {}
GameUI::~GameUI() = default;

Ref<GameUI> GameUI::Instance() {
    return SceneInstance<GameUI>::Get();
}

void GameUI::CreateInstance(const LayoutTemplate& layout) {
    if (Instance()) {
        Logger::Error("GameUI CreateInstance failed! Instance Existed!");
        return;
    }
    Node* root = layout.InstantiateDormant();
    SceneInstance<GameUI>::Set(root->Get<GameUI>());
    if (Instance()) {
        root->KeepAcrossScenes();
    } else {
        Logger::Error("GameUI CreateInstance failed! can't find component[GameUI]");
    }
    root->Wake();
}

void GameUI::DestoryInstance() {
    if (auto ui = Instance()) ui->GetNode()->Destroy();
}

void GameUI::FitScreen() {
    constexpr int kScreenHeightsPerDrag = 50;
    constexpr int kMinDrag = 10;
    constexpr int kMaxDrag = 30;
    constexpr int kWideAspect = 2;
    // The interface height from which three rows of function buttons fit above the fight switches.
    constexpr float kRoomForThreeRows = 712;
    constexpr int kColumnsOfThreeRows = 4, kColumnsOfTwoRows = 6;
    const int drag = std::clamp(Screen::Height() / kScreenHeightsPerDrag, kMinDrag, kMaxDrag);
    PointerRouter::Instance().SetDragThreshold(float(drag));
    staticCanvas->SetFit(Screen::Width() < kWideAspect * Screen::Height() ? CanvasFit::Width : CanvasFit::Height);
    if (Grid* functions =
            funcListAnimator ? funcListAnimator->GetNode()->FindInChildren<Grid>(Inactive::Include) : nullptr) {
        const float height = float(Screen::Height()) / staticCanvas->Scale();
        functions->SetColumns(height < kRoomForThreeRows ? kColumnsOfTwoRows : kColumnsOfThreeRows);
    }
    fittedWidth = Screen::Width();
    fittedHeight = Screen::Height();
}

void GameUI::OnUpdate() {
    const float dt = Time::Delta();
    if (Screen::Width() != fittedWidth || Screen::Height() != fittedHeight) FitScreen();
    if (textRecords) textRecords->UpdateByGameUI(dt);
    if (scrollerTip) scrollerTip->UpdateByGameUI(dt);
    if (floatingTips) floatingTips->UpdateByGameUI(dt);
    if (floatingFadeTips) floatingFadeTips->UpdateByGameUI(dt);
    viewManager->UpdateByGameUI(dt);
    CheckRedPointQueue();
}

GameView* GameUI::FirstView(bool (*matches)(GameView*), bool mustBeOpen) {
    const auto ui = Instance();
    if (!ui) return nullptr;
    for (const Node* child : ui->viewManager->viewRoot->Children()) {
        auto* view = child->Get<GameView>();
        if (view && matches(view) && (!mustBeOpen || (view->IsOpened() && !view->IsClosing()))) return view;
    }
    return nullptr;
}

GameView* GameUI::FindView(std::string_view viewName) {
    return viewManager->FindView(viewName);
}

bool GameUI::IsViewOpened(std::string_view viewName) {
    return viewManager->IsViewOpened(viewName);
}

void GameUI::Open(const std::string& viewName, const Any& param) {
    if (const auto ui = Instance()) ui->OpenView(viewName, param);
}

void GameUI::Open(const std::string& viewNameAndParam) {
    if (const auto ui = Instance()) ui->OpenView(viewNameAndParam);
}

void GameUI::OpenView(const std::string& viewName, const Any& param) {
    viewManager->OpenView(viewName, param);
}

void GameUI::OpenView(const std::string& viewNameAndParam) {
    const size_t colon = viewNameAndParam.find(':');
    if (colon == std::string::npos) return OpenView(viewNameAndParam, nullptr);
    OpenView(viewNameAndParam.substr(0, colon), viewNameAndParam.substr(colon + 1));
}

void GameUI::CloseView(std::string_view viewName) {
    viewManager->CloseView(viewName);
}

void GameUI::OpenOrCloseView(const std::string& viewName, const Any& param) {
    viewManager->OpenOrCloseView(viewName, param);
}

void GameUI::OpenConfirmBox(const std::string& confirmBoxName,
                            std::function<bool(GameConfirmBox*)> confirmBoxBeforeOpend) {
    confirmBoxManager->OpenConfirmBox(confirmBoxName, std::move(confirmBoxBeforeOpend));
}

void GameUI::OpenConfirmBox(const std::string& confirmBoxName) {
    confirmBoxManager->OpenConfirmBox(confirmBoxName);
}

GameConfirmBox* GameUI::FindConfirmBox(bool (*matches)(GameConfirmBox*)) const {
    return CTools::Find(confirmBoxManager->Boxes(), [matches](const auto& box) { return matches(box.Get()); }).Get();
}

void GameUI::RegisterRedpoint(const std::string& key, Redpoint* rp) {
    redpointSystem->Register(key, rp);
}

bool GameUI::UnregisterRedpoint(const std::string& key, Redpoint* rp) {
    return redpointSystem->Unregister(key, rp);
}

void GameUI::OpenRedpoint(const std::string& key) {
    redpointSystem->EnableRedpoint(key);
}

bool GameUI::IsRedpointOpen(std::string_view key) const {
    return redpointSystem->IsRedpointOpen(key);
}

void GameUI::CloseRedpoint(const std::string& key) {
    redpointSystem->DisableRedpoint(key);
}

ON(RedpointChanged) {
    const auto ui = GameUI::Instance();
    if (!ui) return;
    event.isOpen ? ui->OpenRedpoint(event.key) : ui->CloseRedpoint(event.key);
}

void GameUI::PushRedCheck(const std::string& key) {
    if (std::ranges::find(redPointCheckQueue, key) == redPointCheckQueue.end()) redPointCheckQueue.push_back(key);
}

void GameUI::CheckRedPointQueue() {
    if (redPointCheckQueue.empty()) return;
    curDt += Time::Delta();
    if (curDt < kCheckRedDt) return;
    curDt -= kCheckRedDt;
    HotFix::Call("CheckUIForgeRedPoint");
    redPointCheckQueue.pop_front();
}

}  // namespace tyrsk
