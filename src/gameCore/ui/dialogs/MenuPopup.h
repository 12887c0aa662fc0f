#pragma once

#include <string>
#include <vector>

#include "Zevrin.CoreModule/Any.h"
#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/TouchIntercept.h"
#include "gameCore/ui/dialogs/DialogCallback.h"

namespace tyrsk {

/// The context menu, GameUI's `menuPopup`. It covers the screen, so that a click outside its panel closes it.
class MenuPopup : public TouchIntercept, public ClickHandler {
public:
    /// Gets the entry's index and text, and the context. The menu is hidden by then and may be shown again.
    using MenuCallback = DialogCallback<int, const std::string&, const Any&>;

    /// Opens from the point towards the middle of the screen.
    void Show(std::vector<std::string> menus, MenuCallback menuCallback, Any context, Vec2 screenPoint);
    /// Opens from the corner of `src` that is nearest to the middle of the screen.
    void Show(std::vector<std::string> menus, MenuCallback menuCallback, Any context, const Box* src);
    void Show(std::vector<std::string> menus, MenuCallback menuCallback, Any context, Vec2 sp, Vec2 pivot);
    void Hide();

    void OnPointerClick(const PointerEvent& eventData) override;

private:
    DECLARED(MenuPopup);

    void RefreshEntries();
    void OnMenuClicked(int index);

    /// A grid of buttons; the first is copied for the others.
    Ref<Box> popupPanel;
    std::vector<std::string> menusName;
    MenuCallback menuCallback;
    Any menuContext;
};

}  // namespace tyrsk
