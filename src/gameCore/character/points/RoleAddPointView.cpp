// The window for spending points, and its panel with the plan for new points.

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "gameCore/character/points/PointPanel.h"
#include "gameCore/data/regions/RolePointRegion.h"
#include "gameCore/ui/GameView.h"

namespace tyrsk {

class RoleAutoPointEntry : public AutoPointEntry {};

class RoleAutoPointPanel : public AutoPointPanel {
public:
    // Revert replaces edits left unsaved from an earlier showing with the stored plan.
    void Show() {
        SetActive(true);
        Revert();
    }
    // The panel stays open after sending, and its save button follows the comparison with
    // StoredPlan.
    void OnSaveClicked() { SendPlan(0); }

private:
    // Read from the cache at each call, so IsNeedSave notices a newly stored plan without being
    // told.
    Plan StoredPlan() const override { return Cache<RolePointRegion>().roleAutoPoints(); }
};

class RoleAddPointView : public GameView {
    DECLARED(RoleAddPointView);

    void OnAutoPointClicked() { autoPointPanel->Show(); }
    // Hides the plan panel along with the window, so that it is not already showing at the next
    // opening.
    void OnClosed() override { autoPointPanel->Hide(); }

    Ref<RoleAutoPointPanel> autoPointPanel;
};

COMPONENT(RoleAutoPointEntry, AutoPointEntry) {}

COMPONENT(RoleAutoPointPanel, AutoPointPanel) {
    HANDLER(OnSaveClicked);
}

COMPONENT(RoleAddPointView, GameView) {
    FIELD(autoPointPanel);
    HANDLER(OnAutoPointClicked);
}

}  // namespace tyrsk
