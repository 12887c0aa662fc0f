#pragma once

#include <map>
#include <optional>
#include <vector>

#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/Mall.h"

namespace engine {
class Label;
}

namespace tyrsk {

class IconImage;
class StateImage;
class TabView;

/// The mall. Requests its goods each time it opens.
class ShopView : public GameView {
public:
    void InitData(const NET_SIS_mall_item& data);

private:
    DECLARED(ShopView);

    void OnOpend() override;
    /// The name of a tab's node is the kind of goods that the tab shows.
    void OnShopTypeSelectChanged(TabView* tabs);
    void OnBuyLotClicked();
    void OnBuyOneClicked();
    /// Clears the selection, because its index would now mean other goods.
    void ShowGoodsOfKind();
    /// Returns null, and shows a message, when nothing is selected.
    const tagMallItemProto* SelectedGoods() const;

    Ref<ScrollItemsView> shopItemListView;
    /// The goods by kind. Empty until the goods have arrived.
    std::optional<std::map<int32_t, std::vector<tagMallItemProto>>> shopItemsData;
    int32_t currentShowShopType = 0;
    int32_t preRequestTime = 0;
};

class ShopViewItem : public ScrollItemsViewItem {
public:
    /// `itemId` is the id of the offer.
    static void BuyItem(int64_t itemId, int32_t price, int32_t buyNum);

private:
    DECLARED(ShopViewItem);

    void OnItemSourceChanged() override;
    void OnBuyClicked();
    void OnIconPointerClick();

    Ref<Label> itemName, priceText;
    Ref<IconImage> itemIcon;
    Ref<StateImage> priceType;
};

}  // namespace tyrsk
