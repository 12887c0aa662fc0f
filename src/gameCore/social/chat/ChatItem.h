#pragma once

#include <string>

#include "engine/ui/PointerEvents.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"

namespace engine {
class Label;
}

namespace tyrsk {

class ChatMsg;

/// A row of a ChatListPanel. A click follows the link under it, or else offers a menu about the speaker.
class ChatItem : public ScrollItemsViewItem, public ClickHandler {
public:
    void Show(const ChatMsg& msg);

    void OnItemSourceChanged() override;
    void OnPointerClick(const PointerEvent& event) override;
    /// The context is the line's ChatMsgPtr: the row may show another line by the time the player chooses.
    static void OnMenuClicked(int menuIndex, const std::string& menuName, const Any& context);

private:
    DECLARED(ChatItem);

    Ref<Label> channelText;
    Ref<Label> contentText;
};

}  // namespace tyrsk
