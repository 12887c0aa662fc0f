#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <string_view>

namespace tyrsk {

/// A version number of two to four parts. A part that is missing is lower than any that is there: 1.2 < 1.2.0.
class Version {
public:
    /// Throws FormatError.
    static Version Parse(std::string_view text);
    /// Groups of digits with single dots between them, and nothing else: safe in a file name.
    static bool IsDottedDigits(std::string_view text);

    auto operator<=>(const Version&) const = default;

private:
    std::array<int32_t, 4> parts{-1, -1, -1, -1};
};

}  // namespace tyrsk
