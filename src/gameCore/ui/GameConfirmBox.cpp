#include "gameCore/ui/GameConfirmBox.h"

#include "engine/scene/Declare.h"
#include "gameCore/ui/CloseKeys.h"
#include "gameCore/ui/GameConfirmBoxManager.h"

namespace tyrsk {

COMPONENT(GameConfirmBox, Component) {
    FIELD(closeOnClickOutArea);
    HANDLER(Open, Close);
}

void GameConfirmBox::Open() {
    SetActive(true);
    if (GameConfirmBoxManager* manager = Manager()) manager->SetActive(true);
    AddCloseKeys(GetNode(), [this] { Close(); });
    GiveKeysTo(GetNode());
}

void GameConfirmBox::Close() {
    SetActive(false);
    OnClosed();
    if (GameConfirmBoxManager* manager = Manager()) manager->TryDeactive();
}

GameConfirmBoxManager* GameConfirmBox::Manager() const {
    const Node* parent = GetNode()->Parent();
    return parent ? parent->Get<GameConfirmBoxManager>() : nullptr;
}

}  // namespace tyrsk
