#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace zevrin {

/// Removes white space from both ends, including Unicode white space such as the full-width space.
std::string_view Trim(std::string_view text);

/// Whether the text is empty or contains only white space.
bool IsBlank(std::string_view text);

std::string_view WithoutByteOrderMark(std::string_view text);

/// Ignores the case of ASCII letters only.
bool EqualsIgnoreCase(std::string_view a, std::string_view b);

/// Parses a decimal number. It may have a sign, and white space around it. Returns nothing for any other text or when
/// the number does not fit the type. A float is never infinite or NaN.
std::optional<int32_t> TryParseInt(std::string_view text);
std::optional<int64_t> TryParseLong(std::string_view text);
std::optional<float> TryParseFloat(std::string_view text);

/// Parses "true" or "false" in any letter case.
std::optional<bool> TryParseBool(std::string_view text);

}  // namespace zevrin
