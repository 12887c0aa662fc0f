#include "gameCore/items/ItemCommands.h"

#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/items/HeldItem.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk::ItemCommands {

namespace {

/// The text keys of the confirmation questions. The first one that applies is asked.
struct Questions {
    const char* bound = nullptr;
    const char* precious;
    const char* excellent;

    const char* For(const GameItemGrid& slot) const {
        if (bound && slot.item()->byBind != 0) return bound;
        if (!slot.tmpl()) return "UnknownItem";
        if (slot.tmpl()->discardedRemind != 0) return precious;
        return slot.IsExcellentEquip() ? excellent : nullptr;
    }
};

void Confirm(const std::shared_ptr<GameItemGrid>& slot, const Questions& questions,
             void (GameItemGrid::*request)() const) {
    if (!slot || slot->IsEmpty()) return;
    const char* key = questions.For(*slot);
    if (!key || !StringConfig::Contains(key)) return (*slot.*request)();
    AskToConfirm(StringConfig::GetValue(key), nullptr, [item = HeldItem(slot), request] {
        if (const auto now = item.Find()) (*now.*request)();
    });
}

}  // namespace

void Drop(const std::shared_ptr<GameItemGrid>& slot) {
    Confirm(slot, {.bound = "E_Client_101", .precious = "E_Client_102", .excellent = "E_Client_103"},
            &GameItemGrid::RequestDrop);
}

void Sell(const std::shared_ptr<GameItemGrid>& slot) {
    Confirm(slot, {.precious = "E_Client_104", .excellent = "E_Client_105"}, &GameItemGrid::RequestSell);
}

void Decompose(const std::shared_ptr<GameItemGrid>& slot) {
    Confirm(slot, {.precious = "E_Client_108", .excellent = "E_Client_109"}, &GameItemGrid::ReqDecompose);
}

void LinkInChat(const std::shared_ptr<GameItemGrid>& slot) {
    auto* chat = GameUI::Loaded<ChatView>();
    if (!chat) return;
    chat->Open();
    chat->InsertItem(slot.get());
}

}  // namespace tyrsk::ItemCommands
