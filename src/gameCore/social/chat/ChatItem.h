#pragma once

#include <string>

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"

namespace engine {
class Label;
}

namespace tyrsk {

class ChatMsg;

/// A row of a ChatListPanel. A click opens the link under the pointer. Elsewhere, a click on another player's line
/// opens a menu for that player.
class ChatItem : public ScrollItemsViewItem, public ClickHandler {
public:
    void Show(const ChatMsg& msg);

    void OnItemSourceChanged() override;
    void OnPointerClick(const PointerEvent& event) override;
    /// `context` is the line's ChatMsgPtr, because the row may show another line when the player chooses.
    static void OnMenuClicked(int menuIndex, const std::string& menuName, const Any& context);

private:
    DECLARED(ChatItem);

    Ref<Label> channelText;
    Ref<Label> contentText;
};

}  // namespace tyrsk
