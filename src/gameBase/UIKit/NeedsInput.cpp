/*
 * Checks the fields at every update, so other changes to the control's interactable state are
 * overwritten.
 */
#include "gameBase/UIKit/NeedsInput.h"

#include <algorithm>

#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"

namespace tyrsk {

COMPONENT(NeedsInput, Component) {
    FIELD(inputs);
}

void NeedsInput::Refresh() {
    // An empty list of inputs enables the control.
    GetNode()->Require<Control>()->SetInteractable(
        std::ranges::none_of(inputs, [](const Ref<InputField>& input) { return input->Text().empty(); }));
}

}  // namespace tyrsk
