#pragma once

#include "gameCore/ui/GameView.h"

namespace tyrsk {

class TabView;

/// The settings window. A page is a tab in the slot "settings.tabs" and a box in "settings.pages"; it is enabled at
/// each opening at which it is shown. An int as the open parameter selects that tab.
class SettingView : public GameView {
public:
    static constexpr int kSkillTab = 0;

    bool OnBeforeOpen(const Any& param) override;
    void OnClosed() override;

private:
    DECLARED(SettingView);

    Ref<TabView> tabView;
};

}  // namespace tyrsk
