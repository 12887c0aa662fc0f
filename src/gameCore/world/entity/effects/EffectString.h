#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace tyrsk {

struct EffectEntry {
    /// Names the template "effects/<id>".
    int32_t effectId = 0;
    /// On a unit, 1 is drawn with the unit, less behind it and more in front.
    int32_t order = 1;

    bool operator==(const EffectEntry&) const = default;
};

/// Reads an effect string such as "101_2#102": entries apart by '#', each an id with an optional order. A number that
/// cannot be read is 0, a repeated id keeps its place and takes the later order, and under 3 characters name nothing.
/// `entries` only lends its memory.
std::vector<EffectEntry> DecodingEffect(std::string_view effectStr, std::vector<EffectEntry> entries = {});

}  // namespace tyrsk
