#include "gameBase/tools/StringTools.h"

#include <charconv>
#include <iterator>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"

namespace tyrsk::StringTools {

std::string Concat(std::string_view str, int val) {
    std::string text(str);
    AppendInt(text, val);
    return text;
}

std::string Concat(int val, std::string_view str) {
    std::string text;
    AppendInt(text, val) += str;
    return text;
}

std::string& AppendInt(std::string& sb, int value) {
    char digits[sizeof "-2147483648"];
    return sb.append(digits, std::to_chars(digits, std::end(digits), value).ptr - digits);
}

std::string& AppendNumChinese(std::string& sb, uint8_t bv) {
    if (bv < 10) return sb += kNumChinese[bv];
    const int hundreds = bv / 100, tens = bv / 10 % 10, ones = bv % 10;
    if (hundreds > 0) sb.append(kNumChinese[hundreds]).append("百");
    if (tens > 0) {
        if (bv >= 20) sb += kNumChinese[tens];
        sb += "十";
    } else if (ones > 0) {
        sb += kNumChinese[0];
    }
    if (ones > 0) sb += kNumChinese[ones];
    return sb;
}

std::string& AppendHexColor(std::string& sb, uint32_t value) {
    constexpr char kHexToChar[] = "0123456789ABCDEF";
    for (int shift = 20; shift >= 0; shift -= 4) sb += kHexToChar[value >> shift & 0xF];
    return sb;
}

std::string ReplaceAll(std::string text, std::string_view what, std::string_view with) {
    for (size_t at = text.find(what); at != std::string::npos; at = text.find(what, at + with.size()))
        text.replace(at, what.size(), with);
    return text;
}

std::string KVToJson(std::span<const std::string> data) {
    if (data.size() % 2 != 0) {
        zevrin::Logger::Error("数据必须成对!");
        return "";
    }
    std::string text;
    for (size_t i = 0; i < data.size(); i += 2) {
        if (i > 0) text += ',';
        zevrin::AppendFormat(text, R"("{0}":"{1}")", data[i], data[i + 1]);
    }
    return text;
}

std::string TestAppendNumChinese(uint8_t val) {
    std::string text;
    for (uint8_t number = 0; number < val; ++number) AppendNumChinese(text, number) += '\n';
    return text;
}

}  // namespace tyrsk::StringTools
