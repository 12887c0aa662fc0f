#pragma once

#include "engine/scene/Component.h"
#include "gameCore/ui/dialogs/DialogCallback.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace tyrsk {

/// The base class of the message box and the input box, with their OK and Cancel buttons.
class TwoButtonDialog : public Component {
public:
    void SetOkText(const ButtonLabel& label);
    void SetCancelText(const ButtonLabel& label);

    void OnOkClicked() { Answer(kDialogOk); }
    void OnCancellicked() { Answer(kDialogCancel); }

protected:
    /// Makes Escape click Cancel, or OK if there is no Cancel button. Windows below the dialog receive no keys.
    void TakeKeys();

private:
    DECLARED(TwoButtonDialog);

    /// Must remove the request before calling its callback, so that the callback can show another question.
    virtual void Answer(uint8_t result) = 0;

    Ref<Button> okButton;
    Ref<Label> okButtonText;
    Ref<Button> cancelButton;
    Ref<Label> cancelButtonText;
};

}  // namespace tyrsk
