#include "sandbox/items/Purse.h"

#include <algorithm>

#include "gameConfigs/Constants.h"
#include "gameProtocal/tyrsk/Money.h"
#include "sandbox/Rules.h"
#include "sandbox/world/GmCommand.h"

namespace sandbox {
namespace {

using namespace Constants;

constexpr std::pair<int32_t, int64_t> kFirstCoins[] = {
    {ECCT_BagSilver, 20000},     {ECCT_BagDiamond, 1000},     {ECCT_Library, 1000},  {ECCT_BaiBaoYuanBao, 2000},
    {ECCT_ExchangeVolume, 1000}, {ECCT_BagBindSilver, 20000}, {ECCT_Exploits, 1000}, {ECCT_RechargeGift, 1000}};

int64_t MostOf(int32_t coin) {
    return coin == ECCT_BagSilver || coin == ECCT_BagBindSilver ? INT64_MAX : INT32_MAX;
}

void AddOrTake(Role& role, int32_t coin, int32_t amount) {
    Purse& purse = Purse::Of(role);
    if (amount >= 0) return purse.Add(coin, amount);
    purse.Spend(coin, std::min<int64_t>(-amount, purse.Get(coin)));
}

}  // namespace

Purse& Purse::Of(Role& role) {
    Purse& purse = role.leader.State<Purse>();
    if (!purse.leader) {
        purse.leader = &role.leader;
        purse.amounts.insert(std::begin(kFirstCoins), std::end(kFirstCoins));
        purse.totalPrestige = static_cast<int32_t>(purse.Get(ECCT_Exploits));
    }
    return purse;
}

int64_t Purse::Get(int32_t coin) const {
    const auto found = amounts.find(coin);
    return found != amounts.end() ? found->second : 0;
}

void Purse::Add(int32_t coin, int64_t amount) {
    if (!amounts.contains(coin) || amount <= 0) return;
    amount = std::min(amount, MostOf(coin) - Get(coin));
    if (coin == ECCT_Exploits) totalPrestige = static_cast<int32_t>(std::min(totalPrestige + amount, MostOf(coin)));
    Change(coin, amount);
}

bool Purse::Spend(std::initializer_list<int32_t> coins, int64_t price) {
    if (price < 0) return false;
    int64_t missing = price;
    for (const int32_t coin : coins) {
        if (!amounts.contains(coin)) return false;
        missing -= std::min(missing, Get(coin));
    }
    if (missing > 0) return false;
    for (const int32_t coin : coins) {
        const int64_t share = std::min(price, Get(coin));
        Change(coin, -share);
        price -= share;
    }
    return true;
}

void Purse::SendAll() const {
    const auto narrow = [this](int32_t coin) { return static_cast<int32_t>(Get(coin)); };
    leader->Send(NET_SIS_get_role_init_state_money{.nBagDiamond = narrow(ECCT_BagDiamond),
                                                   .n64BagSilver = Get(ECCT_BagSilver),
                                                   .n64BagBindSilver = Get(ECCT_BagBindSilver),
                                                   .n64WareSilver = narrow(ECCT_Library),
                                                   .nBaiBaoYuanBao = narrow(ECCT_BaiBaoYuanBao),
                                                   .nExchangeVolume = narrow(ECCT_ExchangeVolume),
                                                   .n32Exploit = narrow(ECCT_Exploits),
                                                   .nTotalPrestige = totalPrestige,
                                                   .nRechargeGift = narrow(ECCT_RechargeGift)});
}

void Purse::Change(int32_t coin, int64_t change) {
    if (change == 0) return;
    const int64_t amount = amounts[coin] += change;
    const auto amount32 = static_cast<int32_t>(amount), change32 = static_cast<int32_t>(change);
    switch (coin) {
        case ECCT_BagSilver:
        case ECCT_BagBindSilver: return leader->Send(NET_SIS_bag_silver{amount, change, coin == ECCT_BagBindSilver});
        case ECCT_BagDiamond: return leader->Send(NET_SIS_bag_yuanbao{amount32, change32});
        case ECCT_Library: return leader->Send(NET_SIS_ware_silver{amount32, change32});
        case ECCT_BaiBaoYuanBao: return leader->Send(NET_SIS_baibao_yuanbao{amount32, change32});
        case ECCT_ExchangeVolume: return leader->Send(NET_SIS_present_point{amount32, change32});
        case ECCT_Exploits: return leader->Send(NET_SIS_exploits{amount32, change32, totalPrestige});
        default: return leader->Send(NET_SIS_CurrencyChange{static_cast<uint8_t>(coin), amount32, change32});
    }
}

ON(InitStateAsked) {
    if (event.region == ERIT_Money) Purse::Of(event.role).SendAll();
}

ON(GmCommand) {
    if (event.word == "coin") AddOrTake(event.role, event.Number(0), event.Number(1));
    if (event.word == "silver") AddOrTake(event.role, ECCT_BagSilver, event.Number(0));
}

}  // namespace sandbox
