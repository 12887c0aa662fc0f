#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

/// Text functions for labels that change often. The Append functions return `sb`, and allocate no memory while its
/// capacity is sufficient.
namespace tyrsk::StringTools {

/// The numerals 0 to 9.
inline constexpr std::string_view kNumChinese[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};

std::string Concat(std::string_view str, int val);
std::string Concat(int val, std::string_view str);

std::string& AppendInt(std::string& sb, int value);
/// Appends the number as it is spoken: "十五", "一百零五", "一百一十".
std::string& AppendNumChinese(std::string& sb, uint8_t bv);
/// Appends the low 24 bits as "RRGGBB".
std::string& AppendHexColor(std::string& sb, uint32_t value);

/// `what` must not be empty.
std::string ReplaceAll(std::string text, std::string_view what, std::string_view with);

/// Takes keys and values alternately, and returns `"a":"1","b":"2"` without braces. Does not escape characters. Logs an
/// error and returns an empty text when the number of strings is odd.
std::string KVToJson(std::span<const std::string> data);

/// Returns the numerals from 0 to `val` - 1, one per line.
std::string TestAppendNumChinese(uint8_t val);

}  // namespace tyrsk::StringTools
