#include "engine/scene/Declare.h"
#include "engine/ui/PointerRouter.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

/// The HUD's bag button. Its key opens and closes the bag.
class BagButton : public Component {
public:
    void ToggleBag() {
        GameUI::Instance()->OpenOrCloseView("BagView");
        PointerRouter::Instance().MarkNew(
            GetNode());  // ignores the second click of a double click, which would undo the first
    }
};

COMPONENT(BagButton, Component) {
    HANDLER(ToggleBag);
}

}  // namespace tyrsk
