#include "gameCore/ui/dialogs/MessageInputBox.h"

#include "engine/scene/Declare.h"
#include "engine/ui/InputField.h"
#include "gameCore/ui/AppGUI.h"

namespace tyrsk {

void MessageInputBox::Show(std::string content, ButtonLabel okStr, ButtonLabel cancelStr, ResultCallback resultCallback,
                           Any param) {
    AppGUI::Instance()->MessageInputBoxView()->Show(
        {std::move(content), std::move(okStr), std::move(cancelStr), std::move(resultCallback), std::move(param)});
}

void MessageInputBox::AskName(const std::string& prompt, Callback<const std::string&> onName) {
    const auto onAnswer = [prompt, onName = std::move(onName)](uint8_t result, const std::string& text, const Any&) {
        if (result == kDialogOk && text != prompt) onName(text);
    };
    Show(prompt, "确定", "取消", onAnswer);
}

COMPONENT(MessageInputBoxView, TwoButtonDialog) {
    FIELD(contentText);
}

void MessageInputBoxView::Show(Data request) {
    if (requests.Push(std::move(request))) RefreshShow();
}

void MessageInputBoxView::ClearAll() {
    requests = {};
    RefreshShow();
}

void MessageInputBoxView::SetContentText(std::string_view text) {
    contentText->SetText(text);
}

void MessageInputBoxView::Answer(uint8_t result) {
    const std::string text = contentText->Text();
    const std::optional<Data> answered = requests.Pop();
    RefreshShow();
    if (answered) answered->resultCallback(result, text, answered->param);
}

void MessageInputBoxView::RefreshShow() {
    const std::optional<Data>& shown = requests.currentShowData;
    SetActive(shown.has_value());
    if (!shown) return;
    SetContentText(shown->content);
    SetOkText(shown->okStr);
    SetCancelText(shown->cancelStr);
    TakeKeys();
    // The initial text is often a prompt. Select it, so that typing replaces it.
    contentText->Focus();
    contentText->SelectAll();
}

}  // namespace tyrsk
