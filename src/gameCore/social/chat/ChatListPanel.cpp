#include "gameCore/social/chat/ChatListPanel.h"

#include "engine/scene/Declare.h"
#include "gameCore/social/chat/ChatItem.h"

namespace tyrsk {

COMPONENT(ChatListPanel, CustomListView) {}

void ChatListPanel::AddLine(ChatMsgPtr msg, int mostLines) {
    AddItem(std::make_shared<Line>(Line{std::move(msg)}));
    if (ItemsCount() > mostLines) DeleteItems(0, ItemsCount() - mostLines);
}

void ChatListPanel::SetLines(std::span<const ChatMsgPtr> msgs) {
    ClearItems();
    for (const ChatMsgPtr& msg : msgs) AddLine(msg);
}

float ChatListPanel::GetItemSpace(const Any& itemSource) {
    const Line& line = *ItemAs<Line>(itemSource);
    if (line.measuredAtWidth != FitWidth()) {
        GetItemTemplate()->GetNode()->Require<ChatItem>()->Show(*line.msg);
        line.height = CustomListView::GetItemSpace(itemSource);
        line.measuredAtWidth = FitWidth();
    }
    return line.height;
}

}  // namespace tyrsk
