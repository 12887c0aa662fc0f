#pragma once

#include <string>

#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameProtocal/tyrsk/trading/Trading.h"

namespace engine {
class Label;
}

namespace tyrsk {

class IconImage;

/// The base of the rows on both pages of the market. Shows a listing.
class TradingRow : public ScrollItemsViewItem {
protected:
    /// Defines the `ETT_` states.
    using States = trading::NET_G2C_Delete_Trading_Role_Down;

    const trading::tagTradingItemDataMsg& Data() const { return *Item<trading::tagTradingItemDataMsg>(); }
    int64_t Serial() const { return Data().m_ItemInfo.sItem.n64_serial; }
    void OnItemSourceChanged() override;

private:
    DECLARED(TradingRow);

    void RefreshStateInfo();
    /// Returns the remaining time while the item is on sale, otherwise the name of its state.
    std::string StateText() const;
    void OnItemIconClicked();
    void OnItemNameClicked() { OnItemIconClicked(); }

    Ref<IconImage> itemIcon;
    Ref<Label> itemName, itemNum, stateInfo, priceInfo;
};

}  // namespace tyrsk
