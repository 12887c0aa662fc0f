#include "gameCore/social/chat/EmojiSelectView.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameCore/ui/CloseKeys.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(EmojiSelectView, TouchIntercept) {
    HANDLER(ShowOrHide);
}

COMPONENT(EmojiItem, Component) {}

void EmojiSelectView::OnCreate() {
    AddCloseKeys(GetNode(), [this] { Hide(); });
}

void EmojiSelectView::OnEnable() {
    GiveKeysTo(GetNode());
}

void EmojiSelectView::ShowOrHide() {
    SetActive(!GetNode()->IsActive());
}

void EmojiItem::OnCreate() {
    if (const auto* label = GetNode()->FindInChildren<Label>()) emojiStr = label->Text();
}

void EmojiItem::OnPointerClick(const PointerEvent&) {
    if (auto* view = GameUI::Loaded<ChatView>()) view->InsertEmoji(this);
}

}  // namespace tyrsk
