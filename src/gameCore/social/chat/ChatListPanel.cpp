#include "gameCore/social/chat/ChatListPanel.h"

#include "engine/scene/Declare.h"
#include "engine/ui/ScrollView.h"
#include "gameCore/social/chat/ChatItem.h"

namespace tyrsk {

COMPONENT(ChatListPanel, CustomListView) {}

void ChatListPanel::AddLine(ChatMsgPtr msg, int mostLines) {
    AddItem(std::make_shared<Line>(Line{std::move(msg)}));
    const int surplus = ItemsCount() - mostLines;
    if (surplus <= 0) return;
    float height = 0;
    for (int i = 0; i < surplus; ++i) height += GetItemSpace(GetItemSource(i)) + spacing;
    Box* content = ScrollRect()->Content();
    content->SetAnchoredPosition(glm::max(content->AnchoredPosition() - Vec2(0, height), 0.0f));
    DeleteItems(0, surplus);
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
