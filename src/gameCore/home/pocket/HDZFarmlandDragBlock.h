#pragma once

#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/home/production/ProductionWidgets.h"

namespace tyrsk {

class HDZFDItem;

/// The bag's seeds or waters of one quality, to be dragged over the plots.
class HDZFarmlandDragBlock : public Component, public ItemRegion::ItemListener {
public:
    /// In the order of the tabs.
    enum class FarmlandOperateType { Seed, SpeedWater };

    /// Back to the seeds of the lowest quality.
    void Refresh() { typeTabCtr->OnClickTab(0); }
    /// Brings the items into line with the bag. While one is being dragged, the others keep their places.
    void RefreshItems();
    FarmlandOperateType SelectType() const { return selectType; }

private:
    DECLARED(HDZFarmlandDragBlock);

    void OnCreate() override;
    void OnItemsDataInited() override { RefreshItems(); }
    void OnItemContainerUpdated(int32_t) override { RefreshItems(); }
    void OnItemChanged(int32_t, int32_t) override { RefreshItems(); }

    Ref<HDZFDTabCtr> typeTabCtr, qualityTabCtr;
    Ref<Node> itemTemplate, emptyHint;
    std::vector<Ref<HDZFDItem>> items;
    FarmlandOperateType selectType = FarmlandOperateType::Seed;
    int32_t selectQuality = 0;
};

}  // namespace tyrsk
