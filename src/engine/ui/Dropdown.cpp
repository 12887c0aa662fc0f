#include "engine/ui/Dropdown.h"

#include <algorithm>

#include "engine/render/Screen.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

namespace engine {
namespace {

constexpr float kListGap = 4;

}  // namespace

COMPONENT(Dropdown, Control) {
    PROPERTY(options, Options, SetOptions);
    PROPERTY(value, Value, SetValueSilently);
    FIELD(onChange, caption, popup, list, row);
    HANDLER(CloseList);
}

void Dropdown::SetOptions(const std::vector<std::string>& options) {
    this->options = options;
    if (IsCreated()) CloseList();
    Set(value, false);
}

void Dropdown::Set(int value, bool notify) {
    if (!IsCreated()) {  // a layout may set the value before the options
        this->value = value;
        return;
    }
    value = std::max(0, std::min(value, int(options.size()) - 1));
    const bool changed = std::exchange(this->value, value) != value;
    if (caption) caption->SetText(options.empty() ? std::string() : options[size_t(value)]);
    if (changed && notify) onChange(value);
}

bool Dropdown::IsOpen() const {
    return popup && popup->IsActive();
}

void Dropdown::OnPointerClick(const PointerEvent&) {
    if (TakeClick()) OpenList();
}

void Dropdown::OpenList() {
    if (IsOpen() || options.empty()) return;
    MakeRows();
    popup->SetActive(true);
    PlaceList();
    if (auto* scroll = list->GetNode()->FindInChildren<ScrollView>()) {
        scroll->Reveal(Box::Of(rows[size_t(value)].Get()));
    }
}

void Dropdown::CloseList() {
    if (!IsOpen()) return;
    popup->SetActive(false);
    for (const Ref<Node>& made : std::exchange(rows, {})) {
        if (made) made->Destroy();
    }
}

void Dropdown::MakeRows() {
    for (int index = 0; index < int(options.size()); ++index) {
        Node* made = row->Clone(row->Parent());
        made->FindInChildren<Label>()->SetText(options[size_t(index)]);
        made->Find("select")->SetActive(index == value);
        made->Require<Button>()->onClick.Add(this, [this, index] {
            CloseList();
            SetValue(index);
        });
        rows.emplace_back(made);
    }
}

void Dropdown::PlaceList() {
    list->LayOutNow();
    const Rect control = GetBox()->ScreenRect();
    const float roomBelow = control.y;
    const float roomAbove = Screen::Size().y - control.Max().y;
    const bool below = roomBelow >= list->ScreenRect().height || roomBelow >= roomAbove;
    const float edge = below ? 0 : 1;
    list->SetAnchors({0, edge}, {1, edge});
    list->SetPivot({0.5f, 1 - edge});
    list->SetAnchoredPosition({0, below ? -kListGap : kListGap});
}

}  // namespace engine
