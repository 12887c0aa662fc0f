#include "engine/scene/Declare.h"
#include "engine/ui/Toggle.h"
#include "gameBase/UIKit/SelectableShow.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

/// The toggle for one recycle class, which is a value of ItemTmpl::recovery.
class RecycleSettingItem : public Component {
public:
    void Refresh() {
        mSwitch->SetOnSilently(attachRecycleType != 0 && PlayerSetting::Instance().ExistRecycleType(attachRecycleType));
    }

private:
    DECLARED(RecycleSettingItem);

    void OnSwitchChanged(bool on) {
        PlayerSetting& settings = PlayerSetting::Instance();
        on ? settings.AddRecycleType(attachRecycleType) : settings.RemoveRecycleType(attachRecycleType);
    }

    int32_t attachRecycleType = 0;
    Ref<Toggle> mSwitch;
};

COMPONENT(RecycleSettingItem, Component) {
    FIELD(attachRecycleType, mSwitch);
    HANDLER(OnSwitchChanged);
}

class RecycleSettingView : public GameView {
public:
    void Refresh() {
        autoRecycleSwitch->SetSelected(PlayerSetting::Instance().enabledAutoRecycle);
        excellentEquipRecycleSwitch->SetSelected(PlayerSetting::Instance().enabledExcellentEquipRecycle);
        for (auto* item : GetNode()->AllInChildren<RecycleSettingItem>()) item->Refresh();
    }

private:
    DECLARED(RecycleSettingView);

    void OnEnable() override {
        GameView::OnEnable();
        Refresh();
    }
    void OnClosed() override { PlayerSetting::Instance().RequestSaveToServer(); }

    void OnAutoRecycleChanged(bool on) { PlayerSetting::Instance().ChangeEnabledAutoRecycle(on); }
    void OnExcellentChanged(bool on) { PlayerSetting::Instance().ChangeEnabledExcellentEquipRecycle(on); }

    Ref<SelectableButton> autoRecycleSwitch, excellentEquipRecycleSwitch;
};

COMPONENT(RecycleSettingView, GameView) {
    FIELD(autoRecycleSwitch, excellentEquipRecycleSwitch);
    HANDLER(OnAutoRecycleChanged, OnExcellentChanged);
}

ON(SavedSettingsArrived) {
    if (auto* view = GameUI::Opened<RecycleSettingView>()) view->Refresh();
}

}  // namespace tyrsk
