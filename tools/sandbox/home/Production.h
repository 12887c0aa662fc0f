#pragma once

#include <functional>
#include <span>

#include "sandbox/home/Home.h"

namespace sandbox {

/// The codes of "E_Error" with which a building refuses.
struct HomeError {
    static constexpr int32_t kNotNow = 1, kNoMoney = 2, kNoMaterials = 3, kLevelTooLow = 4;
    static constexpr int32_t kDamaged = 801, kTopGrade = 802, kUnfit = 803, kAlreadySown = 804, kNotRemovable = 805,
                             kVaseNotFull = 806;
};

/// Whether buildings of this kind always make the first recipe of their row.
bool HasFixedProduct(BuildTypeEnum kind);
/// Alive, grown up and not out fighting.
bool CanWork(const Role& member);
/// Takes spirit stones and items, all or none. Gives 0 or a HomeError.
int32_t Pay(Role& leader, int64_t stones, std::span<const int32_t> items, std::span<const int32_t> counts);

/// Applies a request to one of the sender's buildings. `change` gives a HomeError, which is shown, or 0: then the
/// building's work starts or pauses as it now can, and the building is announced.
void ChangeBuilding(Session& session, int32_t buildId, const std::function<int32_t(Home&, dulm::BuildData&)>& change);

}  // namespace sandbox
