#pragma once

#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Any.h"
#include "gameCore/ui/dialogs/DialogStack.h"
#include "gameCore/ui/dialogs/TwoButtonDialog.h"

namespace tyrsk {

/// Shows a modal message with up to two buttons. Works in every scene except the updater's. A new message covers the
/// older ones, which reappear when it is answered. A repeat of the message on screen is ignored.
class MessageBox {
public:
    /// Receives kDialogOk or kDialogCancel, and the `param` of the request.
    using ResultCallback = DialogCallback<uint8_t, const Any&>;

    MessageBox() = delete;

    /// `content` is rich text and may contain links (CommonTextClicker). `id` is a tag for Close.
    static void Show(std::string content, ButtonLabel okStr, ButtonLabel cancelStr, ResultCallback resultCallback = {},
                     Any param = {}, int id = 0);
    /// Shows only an OK button.
    static void Show(std::string content);
    /// Shows an offer from another player. An offer does not cover earlier offers, but waits until they are answered.
    /// An offer whose callback equals that of a pending offer is ignored, because it is the same offer again.
    static void ShowOffer(std::string content, ResultCallback resultCallback);

    /// Discards all requests with this id without calling their callbacks. Returns whether there were any. If one of
    /// them is on screen, the box hides; the messages below it reappear only after the next message is answered.
    static bool Close(int id);
    /// Discards all requests without calling their callbacks.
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
    /// Queues `offer` behind the offers that are already pending, unless it repeats one of them. Returns false when it
    /// need not wait, so that it can be shown at once.
    bool QueueBehindOffers(const MessageBoxData& offer);

    Ref<Label> contentText;
    DialogStack<MessageBoxData> requests;
};

}  // namespace tyrsk
