#pragma once

#include <initializer_list>
#include <map>

#include "sandbox/world/Role.h"

namespace sandbox {

/// The money of a family, by `ECCT_` code of the currency. Its functions send each change to the client.
class Purse {
public:
    /// Returns the purse of the family to which `role` belongs.
    static Purse& Of(Role& role);

    /// Returns 0 if the code is not a currency.
    int64_t Get(int32_t coin) const;
    /// Adds money, up to the highest amount that the protocol can express.
    void Add(int32_t coin, int64_t amount);
    /// Pays the price. Returns false and takes nothing if there is not enough money, the price is negative or the code
    /// is not a currency.
    bool Spend(int32_t coin, int64_t price) { return Spend({coin}, price); }
    /// Pays with several currencies: first with all money of the first one, then with the next.
    bool Spend(std::initializer_list<int32_t> coins, int64_t price);

    void SendAll() const;

private:
    void Change(int32_t coin, int64_t change);

    Role* leader = nullptr;
    std::map<int32_t, int64_t> amounts;
    /// The sum of all prestige that the family has ever earned.
    int32_t totalPrestige = 0;
};

}  // namespace sandbox
