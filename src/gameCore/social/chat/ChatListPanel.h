#pragma once

#include <span>

#include "gameBase/UIKit/CustomListView.h"
#include "gameCore/social/chat/ChatMsg.h"

namespace tyrsk {

/// A list of chat lines. Each row is as high as its text. The row template is a ChatItem.
class ChatListPanel : public CustomListView {
public:
    static constexpr int kMostLines = 512;
    static constexpr int kMostLinesWhileReading = 2048;

    /// An item of the list. It stores its height, because every new line lays out the whole list again.
    struct Line {
        ChatMsgPtr msg;
        mutable float measuredAtWidth = -1;
        mutable float height = 0;

        const ChatMsgPtr& Identity() const { return msg; }
    };

    /// Adds a line. If the list then has more than `mostLines` lines, removes the oldest ones without moving the others
    /// on the screen. Pass a larger `mostLines` while the player reads older lines.
    void AddLine(ChatMsgPtr msg, int mostLines = kMostLines);
    void SetLines(std::span<const ChatMsgPtr> msgs);
    void ScrollToNewest() { SetScrollPosition({0, 0}); }

    float GetItemSpace(const Any& itemSource) override;
};

}  // namespace tyrsk
