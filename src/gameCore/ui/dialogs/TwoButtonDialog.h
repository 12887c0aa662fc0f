#pragma once

#include "engine/scene/Component.h"
#include "gameCore/ui/dialogs/DialogCallback.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace tyrsk {

/// The OK and Cancel buttons that the message box and the input box share.
class TwoButtonDialog : public Component {
public:
    void SetOkText(const ButtonLabel& label);
    void SetCancelText(const ButtonLabel& label);

    void OnOkClicked() { Answer(kDialogOk); }
    void OnCancellicked() { Answer(kDialogCancel); }

protected:
    /// From now on Escape presses Cancel, or the only button, and the close keys reach nothing beneath.
    void TakeKeys();

private:
    DECLARED(TwoButtonDialog);

    /// The request is taken off before its callback runs, so that the callback can ask the next question.
    virtual void Answer(uint8_t result) = 0;

    Ref<Button> okButton;
    Ref<Label> okButtonText;
    Ref<Button> cancelButton;
    Ref<Label> cancelButtonText;
};

}  // namespace tyrsk
