// The page for the automatic use of potions, with its rows and their cells.
#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/AutoUseItem.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/items/picker/ItemSelectView.h"
#include "gameCore/settings/SettingView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/Redrawable.h"

namespace tyrsk {

/// One cell in a row's list of items. A click removes the cell's item, or picks an item for an empty cell.
class AutoUseNodeItem : public Component, public ItemSelectView::IFilterCallback {
public:
    void Init(int newOwner, int slot) {
        owner = newOwner;
        dataIndex = slot;
    }

    /// 0 shows an empty cell.
    void UpdateInfo(int32_t newItemID) {
        itemID = newItemID;
        const auto* tmpl = config::ItemTmpl::Find(itemID);
        icon->SetActive(tmpl != nullptr);
        if (tmpl) icon->SetIcon4(tmpl->icon, tmpl->tipsType, tmpl->glow, 0);
        emptyMark->SetActive(itemID == 0);
        textNum->SetActive(itemID != 0);
        textNum->SetText(std::to_string(Cache<ItemRegion>().GetTotalItemNumByTmplId(Constants::EICT_Bag, itemID)));
    }

    std::string GetShowTitle() override { return "请选择丹药"; }
    bool IsSupportSelectNum() override { return true; }

    bool Match(const std::shared_ptr<GameItemGrid>& itemGrid) override {
        const auto* autoUseCFG = config::AutoUseItem::Find(dataIndex + 1);
        return autoUseCFG && itemGrid->tmpl() && std::ranges::count(autoUseCFG->items, itemGrid->tmpl()->id) != 0;
    }

    void OnSelectItem(const ItemSelectView::Slots* selectedItem, const ItemSelectView::Counts*) override {
        const auto* tmpl = selectedItem && !selectedItem->empty() ? selectedItem->front()->tmpl() : nullptr;
        if (tmpl) PlayerSetting::Instance().SetAutoUseItem(owner, dataIndex, tmpl->id);
    }

private:
    DECLARED(AutoUseNodeItem);

    void OnClickThis() {
        if (itemID != 0) {
            PlayerSetting::Instance().RemoveAutoUseItem(owner, dataIndex, itemID);
        } else {
            ItemSelectView::Show(this);
        }
    }

    Ref<IconImage> icon;
    Ref<Label> textNum;
    Ref<Node> emptyMark;

    int owner = PlayerSetting::kPlayer;
    int dataIndex = 0;
    int32_t itemID = 0;
};

COMPONENT(AutoUseNodeItem, Component) {
    FIELD(icon, textNum, emptyMark);
    HANDLER(OnClickThis);
}

/// The row of one attribute, with its threshold and its items. It is hidden if there are no items for the attribute.
class AutoUseNode : public Component {
public:
    void Init(int newOwner, int slot) {
        owner = newOwner;
        index = slot;
        Refresh();
    }

    void Refresh() {
        const AutoUseItemData* data = PlayerSetting::Instance().GetAutoUseItemData(owner);
        if (!data || index >= AutoUseItemData::kSlotCount) return;
        const auto& slot = data->autoUseData[index];
        const auto* autoUseCFG = config::AutoUseItem::Find(index + 1);
        SetActive(!slot.items.empty() || (autoUseCFG && !autoUseCFG->items.empty()));
        slider->SetValueSilently(float(slot.threshold));
        textThrehold->SetText(Format("{0}%", slot.threshold));
        for (size_t cell = 0; cell < items.size(); ++cell) {
            items[cell]->Init(owner, index);
            items[cell]->UpdateInfo(cell < slot.items.size() ? slot.items[cell] : 0);
        }
    }

private:
    DECLARED(AutoUseNode);

    void OnSliderValueChanged(float value) {
        PlayerSetting::Instance().SetAutoUseThrehold(owner, index, std::clamp(FloorToInt(value), 0, 100));
    }

    Ref<Slider> slider;
    Ref<Label> textThrehold;
    std::vector<Ref<AutoUseNodeItem>> items;

    int owner = PlayerSetting::kPlayer;
    int index = 0;
};

COMPONENT(AutoUseNode, Component) {
    FIELD(slider, textThrehold, items);
    HANDLER(OnSliderValueChanged);
}

/// The page of one owner: the player's role or the disciples. It updates while it is shown, and saves when it is
/// hidden.
class AutoUseSetPage : public Redrawable, public PlayerSetting::AutoUseSetListener, public ItemRegion::ItemListener {
public:
    void ThreholdChanged(int playerOrDisciple, int attrIndex, int) override {
        ItemChanged(playerOrDisciple, attrIndex);
    }

    void ItemChanged(int playerOrDisciple, int attrIndex) override {
        if (playerOrDisciple == owner && attrIndex < std::ssize(nodes)) nodes[attrIndex]->Refresh();
    }

    void Refresh() {
        for (int slot = 0; slot < std::ssize(nodes); ++slot) nodes[slot]->Init(owner, slot);
    }

private:
    DECLARED(AutoUseSetPage);

    void OnCreate() override {
        ListenOnlyWhileShown();
        PlayerSetting::Instance().AddAutoUseSetListener(this);
        Cache<ItemRegion>().AddItemListener(this);
    }

    void OnEnable() override { Refresh(); }
    void Redraw() override { Refresh(); }
    void OnItemsDataInited() override { RedrawSoon(); }
    void OnItemContainerUpdated(int32_t) override { RedrawSoon(); }
    void OnItemChanged(int32_t, int32_t) override { RedrawSoon(); }

    void OnDisable() override { PlayerSetting::Instance().RequestSaveToServer(); }

    int owner = PlayerSetting::kPlayer;
    std::vector<Ref<AutoUseNode>> nodes;
};

COMPONENT(AutoUseSetPage, Redrawable) {
    FIELD(owner, nodes);
}

ON(SavedSettingsArrived) {
    const auto* view = GameUI::Opened<SettingView>();
    if (auto* page = view ? view->GetNode()->FindInChildren<AutoUseSetPage>() : nullptr) page->Refresh();
}

}  // namespace tyrsk
