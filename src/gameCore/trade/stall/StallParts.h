#pragma once

#include <memory>
#include <vector>

#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/stall/GameStallData.h"
#include "gameProtocal/tyrsk/Stall.h"

// What the window of a stall that is being prepared shares with that of a running one.

namespace engine {
class Label;
}

namespace tyrsk {

class IconImage;
class StateImage;

/// Keeps its stall alive.
using StallSlot = std::shared_ptr<GameStallGrid>;

/// The slots of one row that have something left to sell; none for a null stall.
std::vector<StallSlot> SlotsOnOffer(const std::shared_ptr<GameStallData>& stall, GameStallGrid::GridType row);
/// The slot as it travels in a request.
tagNewStallData StallRecordOf(const GameStallGrid& slot);

/// Sends a request of a stall and hands the code of its result to `onResult`, which by default shows an error's tip.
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

/// A row whose item is a StallSlot with a bag item on it. A click describes the item.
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
    /// `kind` is a HeroQualification id. The price shows only with an `offer`.
    void ShowPet(const config::MonsterTmpl* tmpl, int32_t kind, int32_t level, const GameStallGrid* offer);

private:
    DECLARED(StallPetRow);

    Ref<Label> petName, petLevel, price;
    Ref<IconImage> petIcon;
    Ref<StateImage> priceType, qualityState;
};

}  // namespace tyrsk
