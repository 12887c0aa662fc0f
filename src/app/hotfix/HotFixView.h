#pragma once

#include <vector>

#include "app/hotfix/HotFixHost.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

/// A window whose logic is a class of the hot-fix module. Its "OnEnable" and "OnDisable" are the opening and closing.
class HotFixView : public HotFixHost<GameView> {
public:
    /// The module's namespace.
    static constexpr char HotFixClassName[] = "KethraHotFix";

    /// Only a text reaches the module; any other parameter is nil there.
    bool OnBeforeOpen(const Any& param) override;
    bool OnViewEvent(const std::string& eventType, const Any& param) override;
    void OnOpend() override { GetHotFixScriptObject()->InvokeScriptOnEnable(); }
    void OnClosed() override;

    /// The view events that the module wants.
    std::vector<std::string> filterEventTypes;
};

}  // namespace tyrsk
