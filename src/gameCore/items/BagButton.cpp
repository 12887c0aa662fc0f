#include "engine/scene/Declare.h"
#include "engine/ui/PointerRouter.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

/// The bag's button of the HUD. Its key also closes the bag.
class BagButton : public Component {
public:
    void ToggleBag() {
        GameUI::Instance()->OpenOrCloseView("BagView");
        PointerRouter::Instance().MarkNew(GetNode());  // it does the opposite now, which no double click means
    }
};

COMPONENT(BagButton, Component) {
    HANDLER(ToggleBag);
}

}  // namespace tyrsk
