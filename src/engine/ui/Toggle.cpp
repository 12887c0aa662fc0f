#include "engine/ui/Toggle.h"

#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(Toggle, Control) {
    PROPERTY(on, IsOn, SetOnSilently);
    FIELD(onChange);
    OPTIONAL(onMark, offMark);
}

COMPONENT(ToggleGroup, Component) {
    FIELD(allowNone);
}

void Toggle::OnPointerClick(const PointerEvent&) {
    const auto* group = GetNode()->FindInParents<ToggleGroup>();
    if ((!on || !group || group->allowNone) && TakeClick()) SetOn(!on);
}

void Toggle::Set(bool on, bool notify) {
    if (on == this->on) return;
    this->on = on;
    if (!IsCreated()) return;
    ShowMarks();
    if (const auto* group = on ? GetNode()->FindInParents<ToggleGroup>() : nullptr) {
        for (Toggle* other : group->Toggles()) {
            // Stop when a listener has turned on another toggle, which has turned this one off.
            if (other != this && this->on) other->Set(false, notify);
        }
    }
    if (notify && this->on == on) onChange(on);
}

void Toggle::ShowMarks() {
    if (onMark) onMark->SetActive(on);
    if (offMark) offMark->SetActive(!on);
}

std::vector<Toggle*> ToggleGroup::Toggles() const {
    std::vector<Toggle*> toggles = GetNode()->AllInChildren<Toggle>(Inactive::Include);
    std::erase_if(toggles, [this](const Toggle* toggle) {
        return !toggle->IsCreated() || toggle->GetNode()->FindInParents<ToggleGroup>() != this;
    });
    return toggles;
}

}  // namespace engine
