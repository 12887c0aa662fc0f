#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Any.h"
#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class LayoutTemplate;
}

namespace tyrsk {

class GameView;

/// Finds, loads, opens and stacks the views. The stack is the order of the view root's children, the last on top.
/// Features reach it through GameUI.
class GameViewManager : public Component {
public:
    /// Ignores letter case and never loads: null for a view that is neither pre-placed nor opened yet.
    GameView* FindView(std::string_view viewName);
    /// These two compare names exactly.
    GameView* FindFromViewCache(std::string_view viewName) const;
    void AddToViewCache(std::string_view viewName, GameView* view);

    /// A view that has to be loaded opens in a later frame; of several requests meanwhile the first counts.
    void OpenView(const std::string& viewName, const Any& openParam = {});
    void CloseView(std::string_view viewName);
    void OpenOrCloseView(const std::string& viewName, const Any& openParam = {});
    bool IsViewOpened(std::string_view viewName);
    /// Gives the view a key item, with the close keys unless it declines them.
    void TryAddQuickKey(GameView* view);

    // These work on the views that are shown, from the top down.

    bool IsHasOpenedView() const;
    GameView* GetTop() const;
    GameView* GetOpenedTopView() const { return GetTop(); }
    void CloseAll() { CloseTop(-1); }
    /// A negative count closes all.
    void CloseTop(int32_t count);
    /// With another server, also those that outlast a change of map.
    void BeforeGameSceneChangedCloseAll(bool changesServer = false);
    /// Returns whether a view took the event. Skips the views of which the player sees nothing, because another view
    /// covers them.
    bool SendViewEvent(const std::string& eventType, const Any& param = {});

    /// Has the next UpdateByGameUI run AdjustAllViewsZPosition.
    void RefreshAllViewsZPosition() { isNeedAdjustAllViewsZPosition = true; }
    /// Puts the top view at depth 0 and each other one behind the depth sizes of those above it.
    void AdjustAllViewsZPosition();
    void UpdateByGameUI(float dt);

    Ref<Node> viewRoot;
    /// For features to use; the manager neither sets nor reads it.
    Ref<GameView> curView;

private:
    void OnCreate() override;
    void OnViewLoaded(const LayoutTemplate& layout, const Any& openParam);
    /// Top first. A copy, since a view that closes may open or close others.
    std::vector<Ref<GameView>> ShownViews() const;
    std::vector<Ref<GameView>> RootViews() const;

    std::map<std::string, Ref<GameView>, std::less<>> viewCache;
    bool isNeedAdjustAllViewsZPosition = false;
};

}  // namespace tyrsk
