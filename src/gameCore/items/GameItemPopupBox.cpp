#include "gameCore/items/GameItemPopupBox.h"

#include <algorithm>

#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "gameCore/ui/PopupPlacement.h"

namespace tyrsk {

COMPONENT(GameItemPopupBox, Component) {
    FIELD(popupPanel, itemName, itemPropDesc, minHeight, maxHeight);
}

void GameItemPopupBox::ShowText(std::string_view tittle, std::string_view desc, Vec2 sp) {
    if (tittle.empty() && desc.empty()) return;
    SetActive(true);
    itemName->SetText(tittle);
    itemPropDesc->SetText(desc);
    PlacePopup(*popupPanel, sp, PivotTowardsMiddle(sp));
    const float needed = Box::Of(itemPropDesc->GetNode()->Parent())->PreferredHeight(popupPanel->Width());
    FitPopupVertically(*popupPanel, std::clamp(needed, minHeight, maxHeight));
}

}  // namespace tyrsk
