#pragma once

#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Any.h"
#include "gameCore/ui/dialogs/DialogStack.h"
#include "gameCore/ui/dialogs/TwoButtonDialog.h"

namespace tyrsk {

/// A modal message with up to two buttons, in any scene. A newer message covers the older ones, which come back as it
/// is answered; a repeat of the one on screen is ignored.
class MessageBox {
public:
    /// Gets kDialogOk or kDialogCancel, and the request's parameter.
    using ResultCallback = DialogCallback<uint8_t, const Any&>;

    MessageBox() = delete;

    /// `content` is rich text and may hold links (CommonTextClicker). `id` is a tag for Close.
    static void Show(std::string content, ButtonLabel okStr, ButtonLabel cancelStr, ResultCallback resultCallback = {},
                     Any param = {}, int id = 0);
    /// With an OK button only.
    static void Show(std::string content);
    /// What another player offers. Offers do not cover each other, but wait their turn, and one whose callback equals
    /// that of an earlier one, since the same player offers the same, is not asked again.
    static void ShowOffer(std::string content, ResultCallback resultCallback);

    /// Drops the requests of that id unanswered; true when there were any. If the one on screen is among them the box
    /// hides, and what it covered comes back after the next answer.
    static bool Close(int id);
    /// Drops every request unanswered.
    static void CloseAll();
};

class MessageBoxView : public TwoButtonDialog {
public:
    struct MessageBoxData {
        std::string content;
        ButtonLabel okStr;
        ButtonLabel cancelStr;
        MessageBox::ResultCallback resultCallback;
        Any param;
        int id = 0;
        bool isOffer = false;

        bool operator==(const MessageBoxData&) const = default;
    };

    void Show(MessageBoxData request);
    bool Close(int id);
    void ClearAll();
    void SetContentText(std::string_view text);

private:
    DECLARED(MessageBoxView);

    void Answer(uint8_t result) override;
    void RefreshShow();
    /// Beneath them, unless it repeats one. False when there are none.
    bool WaitsBehindOffers(const MessageBoxData& offer);

    Ref<Label> contentText;
    DialogStack<MessageBoxData> requests;
};

}  // namespace tyrsk
