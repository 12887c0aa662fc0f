#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// The price and the conditions of one offer in the mall.
struct tagMallItemProtoBase {
    int32_t dwID{};  // id of the offer, used for buying and for its purchase limit
    int32_t nPrice{};
    int32_t nSalePrice{};
    int32_t dwTimeSaleStart{};
    int32_t dwTimeSaleEnd{};
    int32_t dwSaleBegin{};
    int32_t dwSaleEnd{};
    int32_t dwPresentID{};
    uint8_t byNum{};
    uint8_t byPresentNum{};
    uint8_t byExAssign{};
    uint8_t byExNum{};
    uint8_t bNew{};
    int16_t byIndexInServer{};
};

/// One offer in the mall.
struct tagMallItemProto {
    tagMallItemProtoBase sBase{};
    int32_t dw_data_id{};  // ItemTmpl id
    uint8_t n8Kind{};      // the tab that lists it
    uint8_t byCostType{};  // an ECCT_ currency
    int16_t n16MsgId{};
    bool nIsShow{};
    uint8_t byDummy{};  // the lowest role level that sees this offer
    int16_t n16RoleLimitNum{};

    int32_t Identity() const { return sBase.dwID; }
};

/// Client: requests the mall's goods.
struct NET_SIC_mall_get {
    int32_t time{};  // packed server date of the previous request, 0 the first time
};

/// Server: the mall's goods.
struct NET_SIS_mall_item {
    std::vector<tagMallItemProto> byData{};
};

/// Client: buys from the mall.
struct NET_SIC_mall_buy_item {
    int32_t dw_data_id{};  // id of the offer, not of the item template
    int32_t nPrice{};      // unit price
    int16_t n16BuyNum{};
};

/// Server: the result of buying from the mall.
struct NET_SIS_mall_buy_item {
    int32_t dw_error_code{};
};

/// How many pieces of one offer the role may buy.
struct sMallLimitRoleBuyInfoSync {
    int32_t dwId{};
    int16_t n16BuyNum{};
};

/// Server: the role's purchase limits.
struct NET_SIS_sync_mall_limit_buy_info {
    std::vector<sMallLimitRoleBuyInfoSync> sGoodsInfo{};
};

}  // namespace tyrsk
