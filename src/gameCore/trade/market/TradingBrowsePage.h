#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"
#include "gameProtocal/tyrsk/trading/Trading.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace tyrsk {

class ExpandableItem;
class ScrollItemsView;
class TradingBrowseTypeItem;

/// One page of the market's listings. Requests the listings again whenever the filter, the order or the page number
/// changes.
class TradingBrowseItemsPanel : public Component {
public:
    void SetItemsFilterKey(std::string value);
    void SetPriceAscending(bool value);
    void ChangePriceAscending() { SetPriceAscending(!isPriceAscending); }
    /// False until a category is selected or a search is made.
    bool HasFilterKey() const { return !filterKey.empty(); }
    bool IsPriceAscending() const { return isPriceAscending; }
    /// Requests the listings of all items whose names contain the keyword. Returns false and changes nothing when there
    /// are no such items.
    bool SearchItems(const std::string& keyWord);
    void RefreshItemsPanel() { RequestRefreshItemsList(curPageIndex); }
    /// Requests the page again, because something on it may have been sold. Keeps the list visible. Does nothing while
    /// the waiting sign is shown.
    void CheckPage();

    void OnItemsDataRecived(const trading::NET_G2C_Load_Trading_Buy_Item& itemsData);
    /// Updates the count of a listing. Removes the listing when the count is 0.
    void TryChangeItemNum(int64_t itemId, int32_t num);

private:
    DECLARED(TradingBrowseItemsPanel);

    void RequestRefreshItemsList(int32_t pageIndex);
    void RequestPage(int32_t pageIndex) const;
    void ShowWait();
    void ShowEmpty(bool empty);
    void ShowItems();
    void SetCurPageIndex(int32_t pageIndex);
    void PageUp();
    void PageDown() { RequestRefreshItemsList(curPageIndex + 1); }

    Ref<ScrollItemsView> itemsList;
    Ref<Node> emptyShow, waitShow, btnPageUp;
    Ref<Label> curPageInfo;

    /// A category's key, or the keyword of a search.
    std::string filterKey;
    bool isPriceAscending = true;
    int32_t curPageIndex = 0;
    std::vector<trading::tagTradingItemDataMsg> itemsListData;
};

/// The page for buying: the tree of categories and the search, beside the listings.
class TradingBrowsePage : public Component {
public:
    /// Null selects no category.
    void SelectTypeItem(TradingBrowseTypeItem* item);
    void OnBuyItemSuccess(const trading::NET_G2C_Trading_BuyItem& data);

    Ref<TradingBrowseItemsPanel> itemsPanel;

private:
    DECLARED(TradingBrowsePage);

    void OnEnable() override;
    void OnStart() override;
    void SetCallBack();
    void RefreshSortTypeShow();
    void OnExpandItemClick(ExpandableItem* item, bool bExpand);
    void OnSortChangedClicked();
    void OnSearchClicked();

    Ref<Node> sortTypeShow;
    Ref<InputField> searchInput;
    std::vector<Ref<ExpandableItem>> expandableItems;
    Ref<TradingBrowseTypeItem> selectTypeItem;
};

}  // namespace tyrsk
