#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace tyrsk {

struct EffectEntry {
    /// The effect's layout is "effects/<id>".
    int32_t effectId = 0;
    /// The drawing order on a unit. 1 is the unit's own order. Effects with lower values are drawn behind the unit,
    /// effects with higher values in front of it.
    int32_t order = 1;

    bool operator==(const EffectEntry&) const = default;
};

/// Parses an effect string such as "101_2#102": entries separated by '#', each an id with an optional order. An invalid
/// number becomes 0. A repeated id keeps its first place, but uses the last order. A string of less than 3 characters
/// has no entries. The memory of `entries` is reused for the result.
std::vector<EffectEntry> DecodingEffect(std::string_view effectStr, std::vector<EffectEntry> entries = {});

}  // namespace tyrsk
