#include "gameCore/ui/dialogs/TwoButtonDialog.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace tyrsk {
namespace {

void ShowButton(Button& button, Label& text, const ButtonLabel& label) {
    if (label) text.SetText(*label);
    button.SetActive(label.has_value());
}

}  // namespace

COMPONENT(TwoButtonDialog, Component) {
    FIELD(okButton, okButtonText, cancelButton, cancelButtonText);
    HANDLER(OnOkClicked, OnCancellicked);
}

void TwoButtonDialog::SetOkText(const ButtonLabel& label) {
    ShowButton(*okButton, *okButtonText, label);
}

void TwoButtonDialog::SetCancelText(const ButtonLabel& label) {
    ShowButton(*cancelButton, *cancelButtonText, label);
}

}  // namespace tyrsk
