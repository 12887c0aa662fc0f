#pragma once

#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Any.h"
#include "gameCore/ui/dialogs/DialogStack.h"
#include "gameCore/ui/dialogs/TwoButtonDialog.h"

namespace engine {
class InputField;
}

namespace tyrsk {

/// Asks for a line of text, in any scene. Requests stack as those of MessageBox do.
class MessageInputBox {
public:
    /// Gets kDialogOk or kDialogCancel, the field's text and the request's parameter.
    using ResultCallback = DialogCallback<uint8_t, const std::string&, const Any&>;

    MessageInputBox() = delete;

    /// `content` is the text that the field starts with.
    static void Show(std::string content, ButtonLabel okStr, ButtonLabel cancelStr, ResultCallback resultCallback,
                     Any param = {});
    /// Tells the name that the player enters. The prompt, confirmed as it stands, is none.
    static void AskName(const std::string& prompt, Callback<const std::string&> onName);
};

class MessageInputBoxView : public TwoButtonDialog {
public:
    struct Data {
        std::string content;
        ButtonLabel okStr;
        ButtonLabel cancelStr;
        MessageInputBox::ResultCallback resultCallback;
        Any param;

        bool operator==(const Data&) const = default;
    };

    void Show(Data request);
    /// Drops every request unanswered.
    void ClearAll();
    void SetContentText(std::string_view text);

private:
    DECLARED(MessageInputBoxView);

    void Answer(uint8_t result) override;
    void RefreshShow();

    Ref<InputField> contentText;
    DialogStack<Data> requests;
};

}  // namespace tyrsk
