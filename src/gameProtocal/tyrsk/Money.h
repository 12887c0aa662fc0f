#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Server: the amounts of all the player's currencies.
struct NET_SIS_get_role_init_state_money {
    int32_t nBagDiamond{};       // bound spirit jade
    int64_t n64BagSilver{};      // spirit stones
    int64_t n64BagBindSilver{};  // chaos spirit stones
    int32_t n64WareSilver{};     // library points
    int32_t nBaiBaoYuanBao{};    // spirit jade
    int32_t nExchangeVolume{};   // points
    int32_t n32Exploit{};        // prestige
    int32_t nTotalPrestige{};
    int32_t nRechargeGift{};  // chaos power
};

/// Server: the amount of spirit stones or chaos spirit stones changed.
struct NET_SIS_bag_silver {
    int64_t n64CurSilver{};
    int64_t n64ChangeSilver{};
    int32_t bBind{};  // non-zero for chaos spirit stones
};

/// Server: the library points changed.
struct NET_SIS_ware_silver {
    int32_t nCurSilver{};
    int32_t nChangeSilver{};
};

/// Server: the bound spirit jade changed.
struct NET_SIS_bag_yuanbao {
    int32_t nCurYuanBao{};
    int32_t nChangeYuanBao{};
};

/// Server: the spirit jade changed.
struct NET_SIS_baibao_yuanbao {
    int32_t nCurYuanBao{};
    int32_t nChangeYuanBao{};
    int32_t bBillYuanbao{};
};

/// Server: the points changed.
struct NET_SIS_present_point {
    int32_t nCurExVolume{};
    int32_t nChangeExVolume{};
};

/// Server: the prestige changed.
struct NET_SIS_exploits {
    int32_t n32CurExploits{};
    int32_t n32ChangeExploits{};
    int32_t nTotalPrestige{};
};

/// Server: the amount of a currency changed. Used for currencies that have no separate message.
struct NET_SIS_CurrencyChange {
    uint8_t byType{};  // an ECCT_ value
    int32_t nCurrency{};
    int32_t nChangeCurrency{};
};

}  // namespace tyrsk
