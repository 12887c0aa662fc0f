#include <algorithm>
#include <utility>

#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/system/Platform.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/PointerRouter.h"
#include "gameCore/ui/CloseKeys.h"
#include "gameCore/ui/KeyCodeItem.h"

namespace tyrsk {
namespace {

/// For a question: the Return key clicks the dialog's suggested button, if there is exactly one, even while a text
/// field has the focus. On a computer, a question for one number selects the number when it opens, and after each press
/// on another control of the dialog, so that typing replaces it.
class AnsweredByReturn : public Component, public FocusHandler {
    void OnCreate() override {
        QuickKey entry;
        entry.name = "Return";
        entry.keys = {KeyCode::Return};
        entry.onkeyDown.Add(this, [this] {
            if (!Input::IsFrameTyped()) Answer();
        });
        GetNode()->GetOrAdd<KeyCodeItem>()->AddKey(std::move(entry), false);
        const std::vector<InputField*> fields = GetNode()->AllInChildren<InputField>(Inactive::Include);
        if (fields.size() == 1 && fields[0]->selectOnFocus) number = fields[0];
        for (InputField* field : fields) {
            field->onSubmit.Add(this, [this, field] {
                field->Unfocus();  // a click on the button does this too, and it applies the typed text
                Answer();
            });
        }
    }

    void OnEnable() override {
        GiveKeysTo(GetNode());
        selectsNumber = true;
    }

    /// A press on the dialog does not interrupt typing in a window below it. The dialog may have opened by itself, such
    /// as an invitation.
    bool TakesFocus() const override {
        return !InputField::IsAnyEditing() || PointerRouter::Instance().Focused()->IsWithin(GetNode());
    }

    /// Called when the player presses another control of the dialog.
    void OnFocusGained() override { selectsNumber = true; }

    void OnUpdate() override {
        if (Input::GetMouseButton(MouseButton::Left)) return;  // the press may still change the number
        // Do not wait for the player's reaction time: a quick player's first digits would be lost.
        if (std::exchange(selectsNumber, false) && number && Platform::IsWindows()) number->Focus();
    }

    void Answer() {
        std::vector<Button*> buttons = GetNode()->AllInChildren<Button>();
        std::erase_if(buttons, [](const Button* button) { return !button->suggested; });
        if (buttons.size() == 1) PointerRouter::Instance().ClickByKey(buttons[0]->GetNode(), KeyCode::Return);
    }

    Ref<InputField> number;
    bool selectsNumber = false;
};

COMPONENT(AnsweredByReturn, Component) {}

}  // namespace
}  // namespace tyrsk
