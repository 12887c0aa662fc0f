#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace zevrin {

/// Without the white space at both ends, that of Unicode included (such as the full-width space).
std::string_view Trim(std::string_view text);

/// Empty, or white space only.
bool IsBlank(std::string_view text);

std::string_view WithoutByteOrderMark(std::string_view text);

/// Only ASCII letters have a case here.
bool EqualsIgnoreCase(std::string_view a, std::string_view b);

/// A decimal number with an optional sign and white space around it. Nothing for any other text, or for a number that
/// the type cannot hold; a float is always finite.
std::optional<int32_t> TryParseInt(std::string_view text);
std::optional<int64_t> TryParseLong(std::string_view text);
std::optional<float> TryParseFloat(std::string_view text);

/// "true" or "false" in any letter case.
std::optional<bool> TryParseBool(std::string_view text);

}  // namespace zevrin
