#pragma once

#include <vector>

#include "app/hotfix/HotFixHost.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

/// A window whose logic is a class of the hot-fix module. The class's "OnEnable" runs when the window opens, and its
/// "OnDisable" when the window closes.
class HotFixView : public HotFixHost<GameView> {
public:
    /// The module's namespace.
    static constexpr char HotFixClassName[] = "KethraHotFix";

    /// Passes only a text to the module. Any other parameter becomes nil.
    bool OnBeforeOpen(const Any& param) override;
    bool OnViewEvent(const std::string& eventType, const Any& param) override;
    void OnOpend() override { GetHotFixScriptObject()->InvokeScriptOnEnable(); }
    void OnClosed() override { GetHotFixScriptObject()->InvokeScriptOnDisable(); }

    /// The view events that the module receives.
    std::vector<std::string> filterEventTypes;
};

}  // namespace tyrsk
