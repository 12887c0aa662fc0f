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

/// Finds, loads, opens and orders the views. Their order is that of the child nodes of `viewRoot`: the last is on top.
/// Use it through GameUI.
class GameViewManager : public Component {
public:
    /// Finds a view by name, ignoring case. Never loads one: returns null when it has never been opened and is not
    /// pre-placed.
    GameView* FindView(std::string_view viewName);
    /// These two functions compare names exactly, including case.
    GameView* FindFromViewCache(std::string_view viewName) const;
    void AddToViewCache(std::string_view viewName, GameView* view);

    /// Opens a view. If it has to be loaded first, it opens in a later frame, and further requests for it until then
    /// are ignored.
    void OpenView(const std::string& viewName, const Any& openParam = {});
    void CloseView(std::string_view viewName);
    void OpenOrCloseView(const std::string& viewName, const Any& openParam = {});
    bool IsViewOpened(std::string_view viewName);
    /// Gives the view its own list of shortcuts, with the close keys unless its enableUseEcsape is false.
    void TryAddQuickKey(GameView* view);

    // These functions use only the shown views, from top to bottom.

    bool IsHasOpenedView() const;
    GameView* GetTop() const;
    GameView* GetOpenedTopView() const { return GetTop(); }
    void CloseAll() { CloseTop(-1); }
    /// Closes the top `count` views, or all when `count` is negative.
    void CloseTop(int32_t count);
    /// Closes all views except those with closesWithMap = false. With `changesServer`, closes all except those with
    /// closesWithServer = false.
    void BeforeGameSceneChangedCloseAll(bool changesServer = false);
    /// Calls OnViewEvent of the open views from top to bottom, until one returns true. Returns whether one did. Skips
    /// views that are completely covered by another view.
    bool SendViewEvent(const std::string& eventType, const Any& param = {});

    /// Makes the next UpdateByGameUI call AdjustAllViewsZPosition.
    void RefreshAllViewsZPosition() { isNeedAdjustAllViewsZPosition = true; }
    /// Puts the top view at depth 0, and each other view behind the sum of the zDepthSize values above it.
    void AdjustAllViewsZPosition();
    void UpdateByGameUI(float dt);

    Ref<Node> viewRoot;
    /// Free for use by features. The manager neither sets nor reads it.
    Ref<GameView> curView;

private:
    void OnCreate() override;
    void OnViewLoaded(const LayoutTemplate& layout, const Any& openParam);
    /// Returns the shown views, the top one first. The list is a copy, because closing a view may open or close others.
    std::vector<Ref<GameView>> ShownViews() const;
    std::vector<Ref<GameView>> RootViews() const;

    std::map<std::string, Ref<GameView>, std::less<>> viewCache;
    bool isNeedAdjustAllViewsZPosition = false;
};

}  // namespace tyrsk
