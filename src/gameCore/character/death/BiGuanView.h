#pragma once

#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk::dulm {
struct S2C_ShowRoleOfflineInfo;
}

namespace tyrsk {

class CustomListView;

/// What became of the family while the player was away.
class BiGuanView : public GameView {
public:
    static void Show(const dulm::S2C_ShowRoleOfflineInfo& report);

private:
    DECLARED(BiGuanView);

    bool OnBeforeOpen(const Any& param) override;

    Ref<Label> timeText;
    Ref<CustomListView> expContent;
    Ref<CustomListView> deadContent;
};

}  // namespace tyrsk
