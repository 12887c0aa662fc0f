#pragma once

#include <cstdint>

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/TouchIntercept.h"

namespace tyrsk {

class ChatMsg;

/// The menu for the speaker of a chat line, inside the chat window. ChatItem uses GameUI's `menuPopup` instead.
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
