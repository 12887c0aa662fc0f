#include "gameCore/items/picker/SelectItemGrid.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {

COMPONENT(SelectItemGrid, Component) {
    FIELD(enableSelect, enableSelectNone, enableSelectNum, buyFromShopId, showSelectTitle);
    OPTIONAL(itemCount, itemIcon, itemName);
}

COMPONENT(SelectItemGridDefaultFilter, Component) {
    FIELD(filterItemTmplId, filterType, filterEquipPosition, filterTypeEx, filterSpecialFunction,
          filterSpecialFunctionValue1, filterForgingItemType);
}

COMPONENT(SelectItemGridGroup, Component) {}

void SelectItemGrid::OnCreate() {
    if (itemName) defaultEmptyItemName = itemName->Text();
}

void SelectItemGrid::SetItem(std::shared_ptr<GameItemGrid> grid, int32_t num) {
    chosen = HeldItem(std::move(grid));
    shownNum = num;
    RefreshUI();
}

void SelectItemGrid::RefreshUI() {
    const auto grid = itemGrid();
    const config::ItemTmpl* tmpl = grid ? grid->tmpl() : nullptr;
    if (itemIcon) itemIcon->SetIconId(tmpl ? tmpl->icon : IconImage::kDefaultIcon);
    if (itemName) itemName->SetText(tmpl ? tmpl->name : defaultEmptyItemName);
    if (itemCount) itemCount->SetText(shownNum > 0 ? std::to_string(shownNum) : "");
}

bool SelectItemGrid::SetGroup(SelectItemGridGroup* newGroup) {
    if (!group) group = newGroup;
    return group == newGroup;
}

void SelectItemGrid::OnPointerClick(const PointerEvent&) {
    if (enableSelect) ItemSelectView::Show(this);
}

bool SelectItemGrid::Match(const std::shared_ptr<GameItemGrid>& grid) {
    const auto holdsIt = [&](const Ref<SelectItemGrid>& other) {
        return other && other != this && other->itemGrid() == grid;
    };
    return !(group && std::ranges::any_of(group->selectItemGrids, holdsIt)) && MatchItem(grid.get());
}

bool SelectItemGrid::MatchItem(const GameItemGrid* grid) const {
    if (!grid || grid->IsEmpty()) return false;
    return std::ranges::all_of(GetNode()->AllInChildren<IItemFilter>(),
                               [&](const IItemFilter* filter) { return filter->MatchItem(*grid); });
}

void SelectItemGrid::OnBuyItemClicked() {
    GameUI::Open(Format("ShopView:{0}", buyFromShopId));
}

bool SelectItemGrid::CanSelectItem(const std::shared_ptr<GameItemGrid>&, int32_t) {
    return !GetNode()->Get<IItemSelectCallback>();
}

void SelectItemGrid::OnSelectItem(const ItemSelectView::Slots* selectedItem,
                                  const ItemSelectView::Counts* selectedItemNum) {
    if (selectedItem && !selectedItem->empty()) SetItem(selectedItem->back(), selectedItemNum->back());
}

bool SelectItemGridDefaultFilter::MatchItem(const GameItemGrid& itemGrid) const {
    const config::ItemTmpl* tmpl = itemGrid.tmpl();
    const auto fits = [](int32_t wanted, int32_t value) { return wanted == -1 || wanted == value; };
    return tmpl && fits(filterItemTmplId, tmpl->id) && fits(filterType, tmpl->type) &&
           fits(filterEquipPosition, tmpl->equip_position) && fits(filterTypeEx, tmpl->type_ex) &&
           fits(filterSpecialFunction, tmpl->special_function) &&
           fits(filterSpecialFunctionValue1, tmpl->special_function_value_1) &&
           fits(filterForgingItemType, tmpl->forgingItemType);
}

void SelectItemGridGroup::OnCreate() {
    for (SelectItemGrid* slot : GetNode()->AllInChildren<SelectItemGrid>(Inactive::Include)) {
        if (slot->SetGroup(this)) selectItemGrids.push_back(slot);
    }
}

}  // namespace tyrsk
