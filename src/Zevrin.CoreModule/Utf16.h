#pragma once

#include <climits>
#include <string>
#include <string_view>

// Text is UTF-8 everywhere, but network messages and the game's length limits count UTF-16 units. These functions
// convert between the two. They never throw: invalid characters become U+FFFD.

namespace zevrin {

constexpr char32_t kReplacementCharacter = 0xFFFD;

std::u16string ToUtf16(std::string_view text);
std::u32string ToUtf32(std::string_view text);
std::string ToUtf8(std::u16string_view units);
std::string ToUtf8(std::u32string_view codePoints);
void AppendUtf8(std::string& out, char32_t codePoint);

/// Replaces invalid UTF-8 in `bytes` by U+FFFD.
std::string SanitizeUtf8(std::string_view bytes);

/// Returns the character at byte `offset` and moves `offset` to the next character. `offset` must be less than the
/// length of the text.
char32_t NextCodePoint(std::string_view text, size_t& offset);

int Utf16Length(std::string_view text);

/// Returns the characters from UTF-16 unit `start` to `start + count`. A character of two units is included only if
/// both are in this range. The range may exceed the text.
std::string Utf16Substring(std::string_view text, int start, int count = INT_MAX);

/// Shortens `text` to at most `maxUnits` UTF-16 units.
std::string Utf16Truncate(std::string_view text, int maxUnits);

}  // namespace zevrin
