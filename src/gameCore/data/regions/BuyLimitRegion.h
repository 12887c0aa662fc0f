#pragma once

#include <cstdint>
#include <unordered_map>

#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

struct NET_SIS_sync_mall_limit_buy_info;

/// How many of each limited mall article the player may still buy.
class BuyLimitRegion {
public:
    void SetRoleBuyLimit(const NET_SIS_sync_mall_limit_buy_info& data);
    /// -1 when the server has sent no limit for the item.
    int32_t TryGetBuyLimit(int32_t itemId) const;

private:
    std::unordered_map<int32_t, int32_t> limitBuyInfo;
};

}  // namespace tyrsk
