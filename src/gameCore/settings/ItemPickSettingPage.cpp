#include "engine/scene/Declare.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsView.h"
#include "gameBase/UIKit/SelectableShow.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/settings/GamePickItemFilterSetting.h"

namespace tyrsk {

/// The row of an item template. The switch is on if the player picks up such items.
class ItemPickSettingItem : public ScrollItemsViewItem {
    DECLARED(ItemPickSettingItem);

    void OnItemSourceChanged() override {
        const config::ItemTmpl& data = *Item<config::ItemTmpl>();
        icon->SetIconId(data.icon);
        itemName->SetText(data.realName.empty() ? data.name : data.realName);
        itemFilterSelect->SetSelected(GamePickItemFilterSetting::Instance().GetItemFilterValue(data.id) == 0);
    }

    void OnItemFilterSelectChanged(bool isSelected) {
        GamePickItemFilterSetting::Instance().SetItemFilterValue(Item<config::ItemTmpl>()->id, isSelected ? 0 : 1);
    }

    Ref<IconImage> icon;
    Ref<Label> itemName;
    Ref<SelectableShow> itemFilterSelect;
};

COMPONENT(ItemPickSettingItem, ScrollItemsViewItem) {
    FIELD(icon, itemName, itemFilterSelect);
    HANDLER(OnItemFilterSelectChanged);
}

/// Lists the item templates of one pick-up category. Saves the filter when it is hidden.
class ItemPickSettingPage : public Component {
    DECLARED(ItemPickSettingPage);

    void OnStart() override { OnSelectItemTypeChanged(); }
    void OnDisable() override { GamePickItemFilterSetting::Instance().SaveFilterSetting(); }
    void OnSelectItemTypeChanged() { SetItemsDataType(selectItemType->Value() + 1); }

    void SetItemsDataType(int32_t type) {
        std::vector<const config::ItemTmpl*> itemsData;
        for (const config::ItemTmpl& tmpl : config::ItemTmpl::configs()) {
            if (tmpl.hangUpPickUpType == type) itemsData.push_back(&tmpl);
        }
        itemList->SetItems(itemsData);
        itemList->SetScrollPosition({0, 1});
    }

    /// The first option is category 1.
    Ref<Dropdown> selectItemType;
    Ref<ScrollItemsView> itemList;
};

COMPONENT(ItemPickSettingPage, Component) {
    FIELD(selectItemType, itemList);
    HANDLER(OnSelectItemTypeChanged);
}

}  // namespace tyrsk
