/*
 * Switches components between a selected and a normal look. State changes go through SetSelected,
 * which runs this component's hook, then its children's, then raises the event if asked. A click
 * on SelectableButton enters by the same path through ChangeSelect.
 */
#include "gameBase/UIKit/SelectableShow.h"

#include <utility>

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"

namespace tyrsk {

COMPONENT(SelectableShow, Component) {
    FIELD(OnSelecteChanged, selected, childShows);
}

COMPONENT(SelectableImage, SelectableShow) {
    FIELD(SelectedColor, SelectedSprite, NormalColor, NormalSprite);
}

COMPONENT(SelectableColor, SelectableShow) {
    FIELD(SelectedColor, mNormalColor);
}

COMPONENT(SelectableShowObject, SelectableShow) {}

COMPONENT(SelectableButton, SelectableImage) {}

void SelectableShow::SetSelected(bool bSelect, bool isInvokeSelecteChangedEvent) {
    // The new state is stored before the hooks run, so they already see it through Selected().
    if (std::exchange(selected, bSelect) == bSelect) return;
    // The pointer refers to a virtual function, so each child runs its own override.
    const auto show = bSelect ? &SelectableShow::OnShowSelected : &SelectableShow::OnShowDeselected;
    (this->*show)();
    for (size_t i = childShows.size(); i-- > 0;) {
        // Calling the hook directly does not reach the child's own childShows.
        if (SelectableShow* child = childShows[i].Get()) (child->*show)();
    }
    if (isInvokeSelecteChangedEvent) OnSelecteChanged(bSelect);
}

void SelectableImage::Show(const SpritePtr& sprite, const Color& color) {
    Image* image = GetNode()->Get<Image>();
    if (!image) return;
    image->SetSprite(sprite);
    image->SetColor(color);
}

void SelectableColor::Show(const Color& color) {
    if (Graphic* graphic = GetNode()->Get<Graphic>()) graphic->SetColor(color);
}

void SelectableButton::OnPointerClick(const PointerEvent&) {
    const Control* control = GetNode()->Get<Control>();
    // A node without a Control still reacts to clicks.
    if (!control || control->IsInteractable()) ChangeSelect(true);
}

}  // namespace tyrsk
