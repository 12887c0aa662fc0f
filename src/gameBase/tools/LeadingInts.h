#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>
#include <string_view>

#include "Zevrin.CoreModule/Strings.h"

namespace tyrsk {

/// Returns the first N integers of a text such as "2|3|…". Returns nothing when one of them is missing or not an
/// integer. Allocates no memory.
template <size_t N>
std::optional<std::array<int32_t, N>> ParseLeadingInts(std::string_view text, char separator = '|') {
    std::array<int32_t, N> numbers{};
    for (int32_t& number : numbers) {
        const std::string_view part = text.substr(0, text.find(separator));
        const std::optional<int32_t> parsed = zevrin::TryParseInt(part);
        if (!parsed) return std::nullopt;
        number = *parsed;
        text.remove_prefix(std::min(text.size(), part.size() + 1));
    }
    return numbers;
}

}  // namespace tyrsk
