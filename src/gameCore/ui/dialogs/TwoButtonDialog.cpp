#include "gameCore/ui/dialogs/TwoButtonDialog.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "gameCore/ui/CloseKeys.h"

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

void TwoButtonDialog::TakeKeys() {
    AddEscapeKey(GetNode(), [this] {
        if (cancelButton->GetNode()->IsActive()) return OnCancellicked();
        if (okButton->GetNode()->IsActive()) OnOkClicked();
    });
    GiveKeysTo(GetNode());
}

}  // namespace tyrsk
