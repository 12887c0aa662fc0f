#pragma once

#include <memory>
#include <vector>

#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/stall/GameStallData.h"
#include "gameProtocal/tyrsk/Stall.h"

// Shared code of two windows: the stall that the player is preparing, and the running stall.

namespace engine {
class Label;
}

namespace tyrsk {

class IconImage;
class StateImage;

/// A pointer to a slot. It shares the ownership of the whole stall, so that the slot stays valid.
using StallSlot = std::shared_ptr<GameStallGrid>;

/// Returns the slots of one row that have something left to sell. Returns nothing for a null stall.
std::vector<StallSlot> SlotsOnOffer(const std::shared_ptr<GameStallData>& stall, GameStallGrid::GridType row);
/// Converts the slot into the record that requests contain.
tagNewStallData StallRecordOf(const GameStallGrid& slot);

/// Sends a request about a stall, and passes the result code to `onResult`. The default `onResult` shows a tip for an
/// error.
template <class Result, class Request, class OnResult>
void RequestOfStall(const Request& request, OnResult onResult) {
    NetManager::Request<Result>(request, [onResult](const Result* reply) {
        if (reply) onResult(reply->dwResult);
    });
}
template <class Result, class Request>
void RequestOfStall(const Request& request) {
    RequestOfStall<Result>(request, [](int32_t code) { routes::Refused("E_Stall", code); });
}

/// A row for an item on a stall. Its item is a StallSlot. A click shows the tooltip.
class StallItemRow : public ScrollItemsViewItem {
protected:
    StallSlot Slot() const { return ItemSource().As<StallSlot>(); }
    void OnItemSourceChanged() override;

private:
    DECLARED(StallItemRow);

    void OnClicked();

    Ref<Label> textNum, itemName, price, itemNum;
    Ref<IconImage> itemIcon;
    Ref<StateImage> priceType;
};

class StallPetRow : public ScrollItemsViewItem {
protected:
    /// `kind` is a HeroQualification id. Hides the price when `offer` is null.
    void ShowPet(const config::MonsterTmpl* tmpl, int32_t kind, int32_t level, const GameStallGrid* offer);

private:
    DECLARED(StallPetRow);

    Ref<Label> petName, petLevel, price;
    Ref<IconImage> petIcon;
    Ref<StateImage> priceType, qualityState;
};

}  // namespace tyrsk
