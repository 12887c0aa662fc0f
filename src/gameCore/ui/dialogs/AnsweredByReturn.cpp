#include <algorithm>

#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/PointerRouter.h"
#include "gameCore/ui/CloseKeys.h"
#include "gameCore/ui/KeyCodeItem.h"

namespace tyrsk {
namespace {

/// For a question: the Return key clicks the dialog's gold button, if there is exactly one, even while a text field has
/// the focus.
class AnsweredByReturn : public Component {
    void OnCreate() override {
        QuickKey entry;
        entry.name = "Return";
        entry.keys = {KeyCode::Return};
        entry.onkeyDown.Add(this, [this] {
            if (!Input::IsFrameTyped()) Answer();
        });
        GetNode()->GetOrAdd<KeyCodeItem>()->AddKey(std::move(entry), false);
        for (InputField* field : GetNode()->AllInChildren<InputField>(Inactive::Include)) {
            field->onSubmit.Add(this, [this, field] {
                field->Unfocus();  // a click on the button does this too, and it applies the typed text
                Answer();
            });
        }
    }

    void OnEnable() override { GiveKeysTo(GetNode()); }

    void Answer() {
        std::vector<Button*> buttons = GetNode()->AllInChildren<Button>();
        std::erase_if(buttons, [](const Button* button) { return !button->suggested; });
        if (buttons.size() == 1) PointerRouter::Instance().ClickByKey(buttons[0]->GetNode(), KeyCode::Return);
    }
};

COMPONENT(AnsweredByReturn, Component) {}

}  // namespace
}  // namespace tyrsk
