#pragma once

#include <initializer_list>
#include <map>

#include "sandbox/world/Role.h"

namespace sandbox {

/// A family's currencies, by `ECCT_` code. Every change reaches the client.
class Purse {
public:
    /// Of any member of the family.
    static Purse& Of(Role& role);

    /// 0 for a code that is no currency.
    int64_t Get(int32_t coin) const;
    /// What the currency's field on the wire cannot hold is lost.
    void Add(int32_t coin, int64_t amount);
    /// Whole or not at all. False also for a negative price, and for a code that is no currency.
    bool Spend(int32_t coin, int64_t price) { return Spend({coin}, price); }
    /// Each of the currencies pays as far as it goes, in that order.
    bool Spend(std::initializer_list<int32_t> coins, int64_t price);

    void SendAll() const;

private:
    void Change(int32_t coin, int64_t change);

    Role* leader = nullptr;
    std::map<int32_t, int64_t> amounts;
    /// All the prestige that was ever earned.
    int32_t totalPrestige = 0;
};

}  // namespace sandbox
