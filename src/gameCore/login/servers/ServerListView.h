#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class ToggleGroup;
}

namespace tyrsk {

class CustomGridView;
class CustomListView;

/// The window in which the player chooses a zone, one of its servers, and the configuration set.
class ServerListView : public Component {
public:
    /// Called once, when the login scene starts.
    void InitView();
    void CloseView() { SetActive(false); }

    /// Empty until a zone is selected.
    const std::string& SelectAreaName() const { return selectAreaName; }
    void SetSelectArea(const std::string& areaName);
    /// Shows the servers of the selected zone. Does nothing when the zone is unknown.
    void RefreshServList();
    void OnModeToggleValueChange(int idx);

private:
    DECLARED(ServerListView);

    void OnStart() override;
    void InitModeToggles();

    Ref<ToggleGroup> modeToggleGroup;
    Ref<CustomListView> areaList;
    Ref<CustomGridView> servList;
    Ref<Node> deathModelObj;
    std::string selectAreaName;
    std::string InitSelectAreaName;
};

}  // namespace tyrsk
