#include "gameCore/social/chat/EmojiSelectView.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameCore/social/chat/ChatView.h"

namespace tyrsk {

COMPONENT(EmojiSelectView, TouchIntercept) {
    HANDLER(ShowOrHide);
}

COMPONENT(EmojiItem, Component) {}

void EmojiSelectView::ShowOrHide() {
    SetActive(!GetNode()->IsActive());
}

void EmojiItem::OnCreate() {
    if (const auto* label = GetNode()->FindInChildren<Label>()) emojiStr = label->Text();
}

void EmojiItem::OnPointerClick(const PointerEvent&) {
    if (ChatView* view = ChatView::Find()) view->InsertEmoji(this);
}

}  // namespace tyrsk
