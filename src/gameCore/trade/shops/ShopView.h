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

/// The mall. It asks for its goods each time it opens.
class ShopView : public GameView {
public:
    void InitData(const NET_SIS_mall_item& data);

private:
    DECLARED(ShopView);

    void OnOpend() override;
    /// A tab is named by the kind that it shows.
    void OnShopTypeSelectChanged(TabView* tabs);
    void OnBuyLotClicked();
    void OnBuyOneClicked();
    /// Selects nothing, since an index would now stand for other goods.
    void ShowGoodsOfKind();
    /// Null, with a message, when there are none.
    const tagMallItemProto* SelectedGoods() const;

    Ref<ScrollItemsView> shopItemListView;
    /// By kind. Nothing until they have come.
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
