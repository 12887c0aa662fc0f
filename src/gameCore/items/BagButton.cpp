#include "engine/scene/Declare.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

/// The bag's button of the HUD. Its key also closes the bag.
class BagButton : public Component {
public:
    void ToggleBag() { GameUI::Instance()->OpenOrCloseView("BagView"); }
};

COMPONENT(BagButton, Component) {
    HANDLER(ToggleBag);
}

}  // namespace tyrsk
