#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <string_view>

namespace tyrsk {

/// A version number with two to four parts. A missing part is lower than any number: 1.2 < 1.2.0.
class Version {
public:
    /// Throws FormatError when the text is no version number.
    static Version Parse(std::string_view text);
    /// Whether the text has only digits with single dots between them, so that it is safe in a file name.
    static bool IsDottedDigits(std::string_view text);

    auto operator<=>(const Version&) const = default;

private:
    std::array<int32_t, 4> parts{-1, -1, -1, -1};
};

}  // namespace tyrsk
