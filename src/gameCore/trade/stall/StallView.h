#pragma once

#include <memory>

#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class ScrollItemsView;
class TabView;
struct NET_G2C_NEW_STALL_PET_LIST;
struct NET_G2C_ROLE_UPDATE_CONTYPE_ITEM;
struct tagNewStallData;

/// A running stall, "StallView:{role id}". The owner manages the stall here, and other players buy from it.
class StallView : public GameView, public StallRegion::IStallListener {
public:
    static void Show(int32_t roleId);

    // Messages from the server about other players' stalls
    void OnStallNamed(int32_t roleId);
    void OnRemoteUpdate(const NET_G2C_NEW_STALL_UPDATE_ITEM& data);
    void UpdateItemDetailDataCache(const NET_G2C_ROLE_UPDATE_CONTYPE_ITEM& data);
    void UpdatePetDetailDataCache(const NET_G2C_NEW_STALL_PET_LIST& data);

    void ShowBuyItem(const GameStallGrid& slot);
    void ShowBuyPet(const GameStallGrid& slot);

private:
    DECLARED(StallView);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    bool OnViewEvent(const std::string& eventType, const Any& param) override;
    void OnStallListChanged() override;
    void OnStallItemChanged(GameStallGrid::GridType, int32_t, int64_t, int64_t) override { RefreshAllStallItems(); }
    void OnStallStateChanged() override;

    void SetStallData(int32_t roleId);
    void RequestStallData(int32_t roleId);
    void ShowOwnersTitle();
    bool Shows(int32_t roleId) const;
    void RefreshAllStallItems();
    void ExpectStallItems();
    /// Buys nothing if the goods are gone, or if their price has changed since the player chose them.
    void Buy(const tagNewStallData& offer, int32_t count);
    void OnEndStallClick();

    Ref<Label> tittle, otherDesc, textItemCount, textPetCount;
    Ref<TabView> tabs;
    Ref<ScrollItemsView> stallItemListView, stallPetListView;
    /// The button that closes the stall, and the other parts that only the owner sees.
    Ref<Node> endStall;

    bool isOwn = false;
    /// Null when the player opens the window for their own stall but has none.
    std::shared_ptr<GameStallData> StallData;
};

}  // namespace tyrsk
