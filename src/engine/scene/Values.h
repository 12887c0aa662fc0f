#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/scene/Math.h"

// How the values of declared fields are written in layouts. To let fields have a type of your own (a sprite, a
// margin), declare `void ParseValue(std::string_view text, Yours& value)` beside the type and throw ValueError.

namespace engine {

/// A text that is not a value of the type wanted. The layout loader adds the file and line.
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
/// Numbers apart by spaces. One number stands for all; a Vec3 given two has z = 0.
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

/// The non-empty runs between white space.
std::vector<std::string_view> SplitWords(std::string_view text);
/// The trimmed parts between separators; none for a blank text.
std::vector<std::string_view> SplitList(std::string_view text, char separator = ',');
/// Every word as a number.
std::vector<float> ParseNumbers(std::string_view text);

/// The value whose name in the comma-separated `names` is `text`, in any letter case; or `text` as a number.
int64_t ParseEnum(std::string_view text, std::string_view names, std::span<const int64_t> values);

template <class... Enums>
int64_t ParseEnumOf(std::string_view text, std::string_view names, Enums... values) {
    const int64_t numbers[] = {int64_t(values)...};
    return ParseEnum(text, names, numbers);
}

}  // namespace engine

/// Lets layouts write an enumeration by name (or by number). Goes in the enumeration's namespace, before the
/// declarations that use it: `ENUM_NAMES(Direction, TopToBottom, BottomToTop)`.
#define ENUM_NAMES(Type, ...)                                                          \
    [[maybe_unused]] inline void ParseValue(std::string_view enumText, Type& parsed) { \
        using enum Type;                                                               \
        parsed = Type(::engine::ParseEnumOf(enumText, #__VA_ARGS__, __VA_ARGS__));     \
    }
