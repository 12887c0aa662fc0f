#include "gameCore/items/picker/ItemSelectView.h"

#include <algorithm>
#include <ranges>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/ui/CloseUnless.h"
#include "gameCore/ui/GameUI.h"
#include "gameProtocal/tyrsk/ItemRecords.h"

namespace tyrsk {
namespace {

/// Returns null when the item has left the bag.
std::shared_ptr<GameItemGrid> SlotOf(int64_t serial) {
    auto grid = Cache<ItemRegion>().FindBagItem(serial);
    return grid && grid->tmpl() ? grid : nullptr;
}

int32_t WithinStack(int32_t count, const GameItemGrid& grid) {
    return std::min<int32_t>(count, grid.item()->n16Num);
}

Ref<ItemSelectView::IFilterCallback> Watch(ItemSelectView::IFilterCallback* callback) {
    return {callback, Lifetime(dynamic_cast<const Tracked*>(callback))};
}

}  // namespace

COMPONENT(ItemSelectView, GameView) {
    FIELD(titleInfo, selectInfo, itemList, inputField_num, searchBox, dropdown, countControls, searchControls);
    HANDLER(OnSubClicked, OnAddClicked, RefreshSelectInfo, OnNumEndEdit, OnOkClicked, OnSearchClick, OnClearNameClick,
            OnClassChanged);
}

void ItemSelectView::Show(IFilterCallback* callback) {
    GameUI::Open("ItemSelectView", Watch(callback));
}

void ItemSelectView::Show(std::shared_ptr<IFilterCallback> callback) {
    GameUI::Open("ItemSelectView", std::move(callback));
}

void ItemSelectView::OnCreate() {
    Cache<ItemRegion>().AddItemListener(this);
}

bool ItemSelectView::OnBeforeOpen(const Any& param) {
    auto kept = param.AsOr<std::shared_ptr<IFilterCallback>>();
    const auto* watched = kept ? nullptr : ParamAs<Ref<IFilterCallback>>(param);
    const auto callback = watched ? *watched : kept ? Watch(kept.get()) : nullptr;
    if (!callback) return false;
    filterCallback = callback;
    keptCallback = std::move(kept);
    ClearSelection();
    inputField_num->SetTextSilently("");
    searchBox->SetTextSilently("");
    searchedName.clear();
    dropdown->SetValueSilently(0);
    RefreshUI();
    return true;
}

void ItemSelectView::OnOpend() {
    CloseUnless(this, [this] { return !filterCallback || filterCallback->IsWanted(); });
}

void ItemSelectView::OnItemChanged(int32_t icType, int32_t itemPos) {
    if (icType != Constants::EICT_Bag || !filterCallback || !IsOpened()) return;
    const auto grid = Cache<ItemRegion>().GetItemGrid(icType, itemPos);
    if (!grid) return;
    if (!grid->tmpl() || filterCallback->Match(grid) || itemList->GetItemSourceIndex(grid) >= 0) RefreshUI();
}

void ItemSelectView::OnItemContainerUpdated(int32_t icType) {
    if (icType == Constants::EICT_Bag && filterCallback && IsOpened()) RefreshUI();
}

void ItemSelectView::OnItemsDataInited() {
    OnItemContainerUpdated(Constants::EICT_Bag);
}

void ItemSelectView::RefreshUI() {
    titleInfo->SetText(filterCallback->GetShowTitle());
    searchControls->SetActive(filterCallback->IsShowSearchBox());
    dropdown->SetActive(filterCallback->IsShowClassify());
    countControls->SetActive(filterCallback->IsSupportSelectNum());
    RefreshList();
    RefreshSelectInfo();
}

void ItemSelectView::RefreshList() {
    if (!filterCallback) return itemList->ClearItems();
    std::vector<ListItem> entries;
    if (const ItemContainer* bag = Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Bag)) {
        for (const auto& grid : *bag | std::views::reverse) {
            if (grid->tmpl() && IsSearched(*grid->tmpl()) && filterCallback->Match(grid)) entries.emplace_back(grid);
        }
    }
    if (filterCallback->IsShowBuyItem()) entries.emplace_back(Marker::Buy);
    if (filterCallback->IsShowNoneItem()) entries.emplace_back(Marker::None);
    itemList->SetItems(entries);
}

bool ItemSelectView::IsSearched(const config::ItemTmpl& tmpl) const {
    const bool isOfClass = dropdown->Value() == 0 || tmpl.hangUpPickUpType == dropdown->Value();
    return isOfClass && tmpl.name.find(searchedName) != std::string::npos;
}

void ItemSelectView::RefreshSelectInfo() {
    if (!filterCallback || !filterCallback->IsSupportSelectNum()) return selectInfo->SetText("");
    const auto typed = TryParseInt(inputField_num->Text());
    std::string text;
    for (const Choice& choice : selection) {
        if (const auto grid = SlotOf(choice.serial); grid && grid->tmpl()) {
            const int32_t count = typed && choice.serial == lastSelectedItem ? std::max(*typed, 1) : choice.count;
            AppendFormat(text, "已选择道具<color=green>[{0}x{1}]</color>", grid->tmpl()->name,
                         WithinStack(count, *grid));
        }
    }
    selectInfo->SetText(text.empty() ? "还未选择道具!" : text);
}

bool ItemSelectView::IsSelected(const GameItemGrid& grid) const {
    return grid.item() && CountOf(grid.item()->n64_serial) > 0;
}

int32_t ItemSelectView::CountOf(int64_t serial) const {
    const auto found = std::ranges::find(selection, serial, &Choice::serial);
    return found != selection.end() ? found->count : 0;
}

void ItemSelectView::OnEntryClicked(const Any& entry) {
    if (!filterCallback) return;
    if (const auto* marker = entry.TryAs<Marker>()) {
        return *marker == Marker::Buy ? filterCallback->OnBuyItemClicked() : Finish(nullptr, nullptr);
    }
    const auto grid = entry.AsOr<std::shared_ptr<GameItemGrid>>();
    if (!grid || grid->IsEmpty()) return;
    const int64_t serial = grid->item()->n64_serial;
    if (filterCallback->CanSelectItem(grid, 1)) Select(serial, std::max(CountOf(serial), 1));
    if (!filterCallback->IsSupportSelectNum()) OnOkClicked();
}

void ItemSelectView::Select(int64_t serial, int32_t count) {
    if (const auto found = std::ranges::find(selection, serial, &Choice::serial); found != selection.end()) {
        found->count = count;
    } else {
        selection.push_back({serial, count});
    }
    if (std::ssize(selection) > filterCallback->GetMultSelectNum()) selection.erase(selection.begin());
    lastSelectedItem = serial;
    inputField_num->SetTextSilently(std::to_string(count));
    itemList->RebindItemsControl();
    RefreshSelectInfo();
}

void ItemSelectView::SetLastCount(int64_t count) {
    if (!filterCallback || CountOf(lastSelectedItem) == 0) return;
    if (const auto grid = SlotOf(lastSelectedItem)) {
        Select(lastSelectedItem, int32_t(std::max<int64_t>(1, std::min<int64_t>(count, grid->item()->n16Num))));
    }
}

void ItemSelectView::OnNumEndEdit() {
    if (const auto count = TryParseInt(inputField_num->Text())) SetLastCount(*count);
}

void ItemSelectView::ClearSelection() {
    selection.clear();
    lastSelectedItem = 0;
}

void ItemSelectView::OnOkClicked() {
    Slots items;
    Counts counts;
    for (const Choice& choice : selection) {
        const auto grid = SlotOf(choice.serial);
        if (!grid) continue;
        items.push_back(grid);
        counts.push_back(WithinStack(choice.count, *grid));
    }
    Finish(&items, &counts);
}

void ItemSelectView::Finish(const Slots* items, const Counts* counts) {
    // Resets the callback first, because it may open the picker again.
    const auto callback = std::exchange(filterCallback, nullptr);
    const auto kept = std::exchange(keptCallback, nullptr);
    Close();
    if (callback) callback->OnSelectItem(items, counts);
}

void ItemSelectView::OnSearchClick() {
    searchedName = searchBox->Text();
    RefreshList();
}

void ItemSelectView::OnClearNameClick() {
    searchBox->SetTextSilently("");
    OnSearchClick();
}

}  // namespace tyrsk
