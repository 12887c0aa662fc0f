#pragma once

#include <string>

#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameProtocal/tyrsk/trading/Trading.h"

namespace engine {
class Label;
}

namespace tyrsk {

class IconImage;

/// What the rows of both pages of the market show of their listing.
class TradingRow : public ScrollItemsViewItem {
protected:
    /// Has the `ETT_` states.
    using States = trading::NET_G2C_Delete_Trading_Role_Down;

    const trading::tagTradingItemDataMsg& Data() const { return *Item<trading::tagTradingItemDataMsg>(); }
    int64_t Serial() const { return Data().m_ItemInfo.sItem.n64_serial; }
    void OnItemSourceChanged() override;

private:
    DECLARED(TradingRow);

    void RefreshStateInfo();
    /// The time left while it is on sale.
    std::string StateText() const;
    void OnItemIconClicked();
    void OnItemNameClicked() { OnItemIconClicked(); }

    Ref<IconImage> itemIcon;
    Ref<Label> itemName, itemNum, stateInfo, priceInfo;
};

}  // namespace tyrsk
