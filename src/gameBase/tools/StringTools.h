#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

/// For labels that are rewritten often: the Append functions allocate nothing while `sb` has room, and return it.
namespace tyrsk::StringTools {

/// By digit.
inline constexpr std::string_view kNumChinese[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};

std::string Concat(std::string_view str, int val);
std::string Concat(int val, std::string_view str);

std::string& AppendInt(std::string& sb, int value);
/// As spoken: "十五", "一百零五", "一百一十".
std::string& AppendNumChinese(std::string& sb, uint8_t bv);
/// The low 24 bits as "RRGGBB".
std::string& AppendHexColor(std::string& sb, uint32_t value);

/// `what` must not be empty.
std::string ReplaceAll(std::string text, std::string_view what, std::string_view with);

/// Keys and values in turn as `"a":"1","b":"2"`, with no braces and no escaping. An odd count logs an error and gives
/// "".
std::string KVToJson(std::span<const std::string> data);

/// The numerals from 0 to `val` - 1, one to a line.
std::string TestAppendNumChinese(uint8_t val);

}  // namespace tyrsk::StringTools
