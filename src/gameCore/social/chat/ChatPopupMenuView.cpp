#include "gameCore/social/chat/ChatPopupMenuView.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameCore/ui/PopupPlacement.h"

namespace tyrsk {

COMPONENT(ChatPopupMenuView, TouchIntercept) {
    FIELD(popupPanel);
    HANDLER(OnPrivateChatClicked);
}

void ChatPopupMenuView::Show(const ChatMsg& msg, Vec2 screenPoint) {
    roleId = msg.sender;
    SetActive(true);
    PlacePopup(*popupPanel, screenPoint, PivotTowardsMiddle(screenPoint));
}

void ChatPopupMenuView::OnPrivateChatClicked() {
    ChatView* view = GetNode()->FindInParents<ChatView>();
    if (view && roleId > 0) view->SetChatTarget(roleId);
    Hide();
}

}  // namespace tyrsk
