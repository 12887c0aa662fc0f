#include "gameCore/ui/GameViewManager.h"

#include <algorithm>

#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "gameBase/CTools.h"
#include "gameCore/ui/CloseKeys.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/ui/KeyCodeItem.h"
#include "gameCore/ui/LoadByName.h"

namespace tyrsk {

namespace {

/// Returns the screen area of the view's frame, without its scrim. Empty for a view without a frame.
Rect FrameOf(const GameView& view) {
    const Box* frame = Box::Of(view.GetNode()->Find("frame"));
    return frame ? frame->ScreenRect() : Rect{};
}

bool Covers(const Rect& upper, const Rect& lower) {
    return !lower.IsEmpty() && upper.x <= lower.x && upper.y <= lower.y && upper.Max().x >= lower.Max().x &&
           upper.Max().y >= lower.Max().y;
}

}  // namespace

COMPONENT(GameViewManager, Component) {
    FIELD(viewRoot);
}

void GameViewManager::OnCreate() {
    for (const auto& prePlaced : RootViews()) TryAddQuickKey(prePlaced.Get());
}

GameView* GameViewManager::FindView(std::string_view viewName) {
    if (GameView* cached = FindFromViewCache(viewName)) return cached;
    GameView* found = CTools::TryGetChildComponent<GameView>(&*viewRoot, viewName);
    if (found) AddToViewCache(viewName, found);
    return found;
}

GameView* GameViewManager::FindFromViewCache(std::string_view viewName) const {
    const auto cached = viewCache.find(viewName);
    return cached != viewCache.end() ? cached->second.Get() : nullptr;
}

void GameViewManager::AddToViewCache(std::string_view viewName, GameView* view) {
    viewCache.insert_or_assign(std::string(viewName), view);
}

void GameViewManager::OpenView(const std::string& viewName, const Any& openParam) {
    if (GameView* view = FindView(viewName)) {
        view->Open(openParam);
        return;
    }
    LoadLayoutByName(viewName, this,
                     [this, openParam](const LayoutTemplate& layout) { OnViewLoaded(layout, openParam); });
}

void GameViewManager::OnViewLoaded(const LayoutTemplate& layout, const Any& openParam) {
    if (FindView(layout.Name())) return;
    GameView* view = InstantiateRootOf<GameView>(layout, &*viewRoot, "GameView");
    if (!view) return;
    AddToViewCache(layout.Name(), view);
    view->GetNode()->Wake();
    TryAddQuickKey(view);
    view->OpenAfterABLoaded(openParam);
}

void GameViewManager::TryAddQuickKey(GameView* view) {
    view->GetNode()->GetOrAdd<KeyCodeItem>();
    if (view->enableUseEcsape) AddCloseKeys(view->GetNode(), [view] { view->Close(); });
}

void GameViewManager::CloseView(std::string_view viewName) {
    if (GameView* view = FindView(viewName)) {
        view->Close();
    } else {
        Logger::Warn("can't find view [{0}] in [gameui/Canvas]", viewName);
    }
}

void GameViewManager::OpenOrCloseView(const std::string& viewName, const Any& openParam) {
    GameView* view = FindView(viewName);
    if (!view) {
        OpenView(viewName, openParam);
    } else if (view->IsOpened() && !view->IsClosing()) {
        view->Close();
    } else {
        view->Open(openParam);
    }
}

bool GameViewManager::IsViewOpened(std::string_view viewName) {
    const GameView* view = FindView(viewName);
    return view && view->IsOpened();
}

bool GameViewManager::IsHasOpenedView() const {
    return viewRoot->IsActiveInHierarchy() && viewRoot->FindInChildren<GameView>();
}

GameView* GameViewManager::GetTop() const {
    const auto shown = ShownViews();
    return shown.empty() ? nullptr : shown.front().Get();
}

void GameViewManager::CloseTop(int32_t count) {
    auto shown = ShownViews();
    if (count >= 0) shown.resize(std::min(shown.size(), size_t(count)));
    for (const auto& view : shown) {
        if (view) view->Close();
    }
}

void GameViewManager::BeforeGameSceneChangedCloseAll(bool changesServer) {
    for (const auto& view : ShownViews()) {
        if (view && (changesServer ? view->closesWithServer : view->closesWithMap)) view->BeforeGameSceneChangedClose();
    }
}

bool GameViewManager::SendViewEvent(const std::string& eventType, const Any& param) {
    std::vector<Rect> above;
    for (const auto& view : RootViews()) {
        if (!view || !view->IsOpened() || view->IsClosing()) continue;
        const Rect frame = FrameOf(*view);
        const bool isHidden = std::ranges::any_of(above, [&](const Rect& other) { return Covers(other, frame); });
        bool taken = false;
        if (!isHidden) Guarded(view->GetNode()->Name(), [&] { taken = view->OnViewEvent(eventType, param); });
        if (taken) return true;
        above.push_back(frame);
    }
    return false;
}

void GameViewManager::AdjustAllViewsZPosition() {
    int32_t depth = 0;
    for (const auto& view : RootViews()) {
        int32_t depthSize = 0;
        view->SortZPosition(depth, depthSize);
        depth += depthSize;
    }
}

void GameViewManager::UpdateByGameUI(float) {
    if (!isNeedAdjustAllViewsZPosition) return;
    isNeedAdjustAllViewsZPosition = false;
    AdjustAllViewsZPosition();
}

std::vector<Ref<GameView>> GameViewManager::ShownViews() const {
    if (!viewRoot->IsActiveInHierarchy()) return {};
    const auto shown = viewRoot->AllInChildren<GameView>();
    return {shown.rbegin(), shown.rend()};
}

std::vector<Ref<GameView>> GameViewManager::RootViews() const {
    std::vector<Ref<GameView>> views;
    for (int i = viewRoot->ChildCount() - 1; i >= 0; --i) {
        if (GameView* view = viewRoot->Child(i)->Get<GameView>()) views.emplace_back(view);
    }
    return views;
}

}  // namespace tyrsk
