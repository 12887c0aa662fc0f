#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/scene/Math.h"

// How layouts write the values of declared fields. To support a type of your own (such as a sprite or a margin),
// declare `void ParseValue(std::string_view text, Yours& value)` next to the type, and throw ValueError for invalid
// text.

namespace engine {

/// Thrown for a text that is not a value of the expected type. The layout loader adds the file and line.
struct ValueError : zevrin::FormatError {
    using FormatError::FormatError;
};

void ParseValue(std::string_view text, std::string& value);
/// "true" or "false".
void ParseValue(std::string_view text, bool& value);
/// Decimal, or hexadecimal after "0x".
void ParseValue(std::string_view text, uint8_t& value);
void ParseValue(std::string_view text, int32_t& value);
void ParseValue(std::string_view text, uint32_t& value);
void ParseValue(std::string_view text, float& value);
/// Numbers separated by spaces. A single number applies to all axes. A Vec3 with two numbers has z = 0.
void ParseValue(std::string_view text, Vec2& value);
void ParseValue(std::string_view text, Vec3& value);
/// Euler angles "x y z", or one angle about z.
void ParseValue(std::string_view text, Quat& value);
/// "#rgb", "#rrggbb", "#rrggbbaa" or a name of the Palette, then optionally an opacity: "ink 0.6".
void ParseValue(std::string_view text, Color& value);

template <class T>
T Parse(std::string_view text) {
    T value{};
    ParseValue(text, value);
    return value;
}

/// Returns the words of a text, separated by white space.
std::vector<std::string_view> SplitWords(std::string_view text);
/// Returns the trimmed parts between separators; none for a blank text.
std::vector<std::string_view> SplitList(std::string_view text, char separator = ',');
/// Parses every word as a number.
std::vector<float> ParseNumbers(std::string_view text);

/// Finds `text` in the comma-separated list `names`, ignoring upper and lower case, and returns the value at the same
/// index. `text` may also be a number.
int64_t ParseEnum(std::string_view text, std::string_view names, std::span<const int64_t> values);

template <class... Enums>
int64_t ParseEnumOf(std::string_view text, std::string_view names, Enums... values) {
    const int64_t numbers[] = {int64_t(values)...};
    return ParseEnum(text, names, numbers);
}

}  // namespace engine

/// Lets layouts write the values of an enumeration by name (or by number). Place it in the enumeration's namespace,
/// before the declarations that use it: `ENUM_NAMES(Direction, TopToBottom, BottomToTop)`.
#define ENUM_NAMES(Type, ...)                                                          \
    [[maybe_unused]] inline void ParseValue(std::string_view enumText, Type& parsed) { \
        using enum Type;                                                               \
        parsed = Type(::engine::ParseEnumOf(enumText, #__VA_ARGS__, __VA_ARGS__));     \
    }
