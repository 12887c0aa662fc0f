#pragma once

#include <span>

#include "gameBase/UIKit/CustomListView.h"
#include "gameCore/social/chat/ChatMsg.h"

namespace tyrsk {

/// A list of chat lines, each as high as its text. Its template is a ChatItem.
class ChatListPanel : public CustomListView {
public:
    static constexpr int kMostLines = 512;
    static constexpr int kMostLinesWhileReading = 2048;

    /// The list's item. Every new line lays the whole list out again, so a line remembers its height.
    struct Line {
        ChatMsgPtr msg;
        mutable float measuredAtWidth = -1;
        mutable float height = 0;

        const ChatMsgPtr& Identity() const { return msg; }
    };

    /// Drops the oldest lines of a full list. That moves the text under a reader who has scrolled up, so one keeps
    /// more.
    void AddLine(ChatMsgPtr msg, int mostLines = kMostLines);
    void SetLines(std::span<const ChatMsgPtr> msgs);
    void ScrollToNewest() { SetScrollPosition({0, 0}); }

    float GetItemSpace(const Any& itemSource) override;
};

}  // namespace tyrsk
