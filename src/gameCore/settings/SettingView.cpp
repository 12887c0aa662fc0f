#include "gameCore/settings/SettingView.h"

#include "engine/scene/Declare.h"
#include "gameBase/UIKit/TabView.h"
#include "gameCore/settings/PlayerSetting.h"

namespace tyrsk {

// TODO(settings): the sliders, switches and actions of the other pages
COMPONENT(SettingView, GameView) {
    FIELD(tabView);
}

bool SettingView::OnBeforeOpen(const Any& param) {
    if (const int* tab = param.TryAs<int>()) tabView->SetSelectedIndex(*tab);
    return true;
}

void SettingView::OnClosed() {
    PlayerSetting::Instance().RequestSaveToServer();
}

}  // namespace tyrsk
