#pragma once

#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/home/production/ProductionWidgets.h"

namespace tyrsk {

class HDZFDItem;

/// The bag's seeds or growth waters of one quality. The player drags them over the plots.
class HDZFarmlandDragBlock : public Component, public ItemRegion::ItemListener {
public:
    /// In the order of the tabs.
    enum class FarmlandOperateType { Seed, SpeedWater };

    /// Selects the seeds of the lowest quality again.
    void Refresh() { typeTabCtr->OnClickTab(0); }
    /// Updates the items from the bag. During a drag, the update waits for the drag's end, unless the dragged stack has
    /// left the bag.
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
