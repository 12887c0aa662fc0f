/*
 * Fills a strip with the bag's stacks of the selected type and quality, and uses a stack on the
 * plots that it is dragged over. A type tab always leads on to the first quality tab, and the
 * callback of the quality tabs refills the strip. Changes in the bag refill it as well. Each item
 * keeps only a serial and looks its stack up again when needed. The item's initParent marks a
 * running drag: it makes RefreshItems wait, and OnEndDrag clears it before refilling the strip.
 */
#include "gameCore/home/pocket/HDZFarmlandDragBlock.h"

#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/home/pocket/HDZFarmlandItem.h"
#include "gameCore/home/production/ProduceItemCallback.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {

/// One stack in the strip, identified by its serial because the bag may be sorted at any time. A drag uses the stack
/// once on each suitable plot that the pointer enters.
class HDZFDItem : public Component, public DragHandler {
public:
    /// Shows the stack with this serial; 0 hides this component.
    void Show(int64_t newSerial) {
        // Must be stored first, because Grid looks the stack up by this field.
        serial = newSerial;
        const auto grid = Grid();
        SetActive(grid != nullptr);
        if (!grid) return;
        icon->SetIcon3(grid->tmpl()->icon, grid->GetQuality(), grid->TryGetStrengthenLevel());
        textName->SetText(grid->tmpl()->name);
        textNum->SetText(std::to_string(grid->item()->n16Num));
    }

    /// Returns null when the stack has left the bag, or when its item has no template.
    std::shared_ptr<GameItemGrid> Grid() const {
        const auto grid = serial != 0 ? Cache<ItemRegion>().FindBagItem(serial) : nullptr;
        return grid && grid->tmpl() ? grid : nullptr;
    }
    bool IsDragged() const { return static_cast<bool>(initParent); }

    // Does nothing for an item that is not dragged, so callers can run it over the whole strip.
    // Clearing initParent also ends the drag, and further OnDrag events have no effect.
    void PutIconBack() {
        if (!IsDragged()) return;
        icon->GetNode()->SetParent(std::exchange(initParent, nullptr).Get());
        icon->GetNode()->SetAsFirstSibling();
        icon->rectTransform()->SetAnchoredPosition({});
        textNum->SetActive(true);
    }

private:
    DECLARED(HDZFDItem);

    HDZFarmlandDragBlock& DragBlock() const { return *GetNode()->FindInParents<HDZFarmlandDragBlock>(); }

    bool DragsAtOnce() const override { return true; }

    void OnBeginDrag(const PointerEvent&) override {
        // A second begin event would record the strip as the icon's original parent, and the icon
        // could not return to its item.
        if (IsDragged()) return;
        lastFarmland = nullptr;
        initParent = icon->GetNode()->Parent();
        // Under the strip's node the icon can follow the pointer in that node's coordinates, which
        // OnDrag uses. Keeping the world placement stops it from jumping at the start.
        icon->GetNode()->SetParent(DragBlock().GetNode(), Keep::World);
        textNum->SetActive(false);
    }

    void OnDrag(const PointerEvent& event) override {
        // Looked up on each event, because the plots already crossed may have used up the stack.
        const auto grid = Grid();
        if (!IsDragged() || !grid) return;
        icon->GetNode()->SetLocalPosition(Vec3(Box::Of(DragBlock().GetNode())->ScreenToLocal(event.position), 0));

        const Node* hit = HitTest(event.position);
        HDZFarmlandItem* farmland = hit ? hit->FindInParents<HDZFarmlandItem>() : nullptr;
        // Stores the plot under the pointer and compares it with the previous one, so resting on a
        // plot uses the stack once. Leaving all plots stores null, so coming back to the same plot
        // counts as entering it again.
        if (std::exchange(lastFarmland, farmland).Get() == farmland || !farmland || !farmland->Build()) return;
        const bool sowing = DragBlock().SelectType() == HDZFarmlandDragBlock::FarmlandOperateType::Seed;
        sowing ? SeedOperate(*grid, *farmland->Build()) : SpeedOperate(*grid, *farmland->Build());
    }

    static void SeedOperate(const GameItemGrid& seed, const dulm::BuildData& plot) {
        // A plot where something already grows is passed over, so one stroke can cross a mixed
        // page and sow only the empty plots.
        if (plot.endTime == 0) ProduceItemCallback::Use(seed, plot.buildId, ProduceItemCallback::Operate::Seed, 0);
    }

    static void SpeedOperate(const GameItemGrid& water, const dulm::BuildData& plot) {
        if (plot.endTime == 0 || plot.produceId == 0) return Logger::Debug("没在生产东西，过滤掉");
        ProduceItemCallback::Use(water, plot.buildId, ProduceItemCallback::Operate::SpeedUp, 1);
    }

    void OnEndDrag(const PointerEvent&) override {
        // The icon must go back first. While the item still counts as dragged, RefreshItems would
        // return without updating the strip.
        PutIconBack();
        DragBlock().RefreshItems();
    }

    Ref<IconImage> icon;
    Ref<Label> textNum, textName;
    int64_t serial = 0;
    /// The icon's original parent while the player drags the icon, else null.
    Ref<Node> initParent;
    Ref<HDZFarmlandItem> lastFarmland;
};

COMPONENT(HDZFDItem, Component) {
    FIELD(icon, textNum, textName);
}

COMPONENT(HDZFarmlandDragBlock, Component) {
    FIELD(typeTabCtr, qualityTabCtr, itemTemplate, emptyHint);
}

void HDZFarmlandDragBlock::OnCreate() {
    ListenOnlyWhileShown();
    Cache<ItemRegion>().AddItemListener(this);
    // Does not refill the strip itself, because the click on the quality tab does so after the new
    // type is stored.
    typeTabCtr->InitTabs({this, [this](int index) {
                              selectType = static_cast<FarmlandOperateType>(index);
                              qualityTabCtr->OnClickTab(0);
                          }});
    qualityTabCtr->InitTabs({this, [this](int index) {
                                 selectQuality = index;
                                 // A tab change cancels a running drag. Otherwise RefreshItems
                                 // would return early and leave the stacks of the former tab.
                                 for (const auto& item : items) item->PutIconBack();
                                 RefreshItems();
                             }});
}

void HDZFarmlandDragBlock::RefreshItems() {
    for (const auto& item : items) {
        // Refilling now could give the dragged item another serial, and the drag would go on with
        // a different stack.
        if (item->IsDragged() && item->Grid()) return;
        item->PutIconBack();
    }
    using enum ProduceItemCallback::Operate;
    const auto operate = selectType == FarmlandOperateType::Seed ? Seed : SpeedUp;
    size_t shown = 0;
    if (const ItemContainer* bag = Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Bag)) {
        for (const auto& grid : *bag) {
            if (!ProduceItemCallback::IsSuitable(*grid, operate) || grid->tmpl()->quality != selectQuality) continue;
            // Items are reused and cloned only when they run out. With 3 items and 5 matching
            // stacks, 2 are cloned. If only 2 stacks match later, the loop at the end hides the
            // other 3.
            if (shown == items.size())
                items.emplace_back(itemTemplate->Clone(itemTemplate->Parent())->Get<HDZFDItem>());
            items[shown++]->Show(grid->item()->n64_serial);
        }
    }
    emptyHint->SetActive(shown == 0);
    for (; shown < items.size(); ++shown) items[shown]->Show(0);
}

}  // namespace tyrsk
