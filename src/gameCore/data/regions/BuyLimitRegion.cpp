#include "gameCore/data/regions/BuyLimitRegion.h"

#include "gameProtocal/tyrsk/Mall.h"

namespace tyrsk {

void BuyLimitRegion::SetRoleBuyLimit(const NET_SIS_sync_mall_limit_buy_info& data) {
    for (const auto& goods : data.sGoodsInfo) limitBuyInfo[goods.dwId] = goods.n16BuyNum;
}

int32_t BuyLimitRegion::TryGetBuyLimit(int32_t itemId) const {
    const auto found = limitBuyInfo.find(itemId);
    return found != limitBuyInfo.end() ? found->second : -1;
}

}  // namespace tyrsk
