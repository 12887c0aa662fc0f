#include "engine/scene/Declare.h"
#include "engine/ui/PointerRouter.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

/// The HUD's bag button. Its key opens and closes the bag.
class BagButton : public Component {
public:
    void ToggleBag() {
        GameUI::Instance()->OpenOrCloseView("BagView");
        // Ignores the second click of a double click, which would undo the first.
        PointerRouter::Instance().MarkNew(GetNode());
    }
};

COMPONENT(BagButton, Component) {
    HANDLER(ToggleBag);
}

}  // namespace tyrsk
