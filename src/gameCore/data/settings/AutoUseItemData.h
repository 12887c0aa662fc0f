#pragma once

#include <array>
#include <cstdint>
#include <vector>

namespace tyrsk {

/// Which items a role uses automatically, and when.
struct AutoUseItemData {
    static constexpr int kSlotCount = 6;

    struct AutoUseItemMetaData {
        /// The percentage of the attribute below which an item is used.
        int32_t threshold = 50;
        /// Item template ids, the preferred one first.
        std::vector<int32_t> items;

        bool operator==(const AutoUseItemMetaData&) const = default;
    };

    /// The slots for HP, MP, Spirit, Vigour, Drug and Eat.
    std::array<AutoUseItemMetaData, kSlotCount> autoUseData;
};

}  // namespace tyrsk
