#pragma once

#include <climits>
#include <string>
#include <string_view>

// Text is UTF-8 everywhere, but the wire and the game's limits count UTF-16 units. These functions bridge the two.
// None of them throws: whatever is ill-formed reads as U+FFFD.

namespace zevrin {

constexpr char32_t kReplacementCharacter = 0xFFFD;

std::u16string ToUtf16(std::string_view text);
std::u32string ToUtf32(std::string_view text);
std::string ToUtf8(std::u16string_view units);
std::string ToUtf8(std::u32string_view codePoints);
void AppendUtf8(std::string& out, char32_t codePoint);

/// `bytes` as well-formed UTF-8.
std::string SanitizeUtf8(std::string_view bytes);

/// Reads the character at byte `offset`, which must lie inside the text, and moves `offset` behind it.
char32_t NextCodePoint(std::string_view text, size_t& offset);

int Utf16Length(std::string_view text);

/// The characters that lie wholly within `count` units from unit `start`: a surrogate pair is never halved, and a
/// range that reaches outside the text is cut to it.
std::string Utf16Substring(std::string_view text, int start, int count = INT_MAX);

/// The longest beginning of `text` that has at most `maxUnits` units.
std::string Utf16Truncate(std::string_view text, int maxUnits);

}  // namespace zevrin
