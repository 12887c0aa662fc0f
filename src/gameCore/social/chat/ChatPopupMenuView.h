#pragma once

#include <cstdint>

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/TouchIntercept.h"

namespace tyrsk {

class ChatMsg;

/// A small menu about the speaker of a line, inside the chat window. The rows themselves use GameUI's `menuPopup`.
class ChatPopupMenuView : public TouchIntercept, public ClickHandler {
public:
    void Show(const ChatMsg& msg, Vec2 screenPoint);
    void Hide() { SetActive(false); }

    void OnPointerClick(const PointerEvent&) override { Hide(); }

private:
    DECLARED(ChatPopupMenuView);

    void OnPrivateChatClicked();

    Ref<Box> popupPanel;
    int32_t roleId = 0;
};

}  // namespace tyrsk
