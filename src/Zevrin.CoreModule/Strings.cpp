#include "Zevrin.CoreModule/Strings.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin {
namespace {

bool IsWhiteSpace(char32_t c) {
    constexpr std::u32string_view kOthers = U" \x85\xA0\x1680\x2028\x2029\x202F\x205F\x3000";
    return (c >= '\t' && c <= '\r') || (c >= 0x2000 && c <= 0x200A) || kOthers.find(c) != kOthers.npos;
}

/// Whether the byte is a UTF-8 continuation byte.
bool IsContinuation(char byte) {
    return (byte & 0xC0) == 0x80;
}

char ToLowerAscii(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
}

template <class T>
std::optional<T> TryParse(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T value{};
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, value);
    if (error != std::errc() || stop != end) return std::nullopt;
    return value;
}

}  // namespace

std::string_view Trim(std::string_view text) {
    for (size_t next = 0; next < text.size() && IsWhiteSpace(NextCodePoint(text, next)); next = 0) {
        text.remove_prefix(next);
    }
    while (!text.empty()) {
        size_t last = text.size() - 1;
        while (last > 0 && IsContinuation(text[last])) --last;
        size_t end = last;
        if (!IsWhiteSpace(NextCodePoint(text, end))) break;
        text = text.substr(0, last);
    }
    return text;
}

bool IsBlank(std::string_view text) {
    for (size_t offset = 0; offset < text.size();) {
        if (!IsWhiteSpace(NextCodePoint(text, offset))) return false;
    }
    return true;
}

std::string_view WithoutByteOrderMark(std::string_view text) {
    constexpr std::string_view kMark = "\xEF\xBB\xBF";
    return text.starts_with(kMark) ? text.substr(kMark.size()) : text;
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, ToLowerAscii, ToLowerAscii);
}

std::optional<int32_t> TryParseInt(std::string_view text) {
    return TryParse<int32_t>(text);
}

std::optional<int64_t> TryParseLong(std::string_view text) {
    return TryParse<int64_t>(text);
}

std::optional<float> TryParseFloat(std::string_view text) {
    const std::optional<float> value = TryParse<float>(text);
    return value && std::isfinite(*value) ? value : std::nullopt;
}

std::optional<bool> TryParseBool(std::string_view text) {
    text = Trim(text);
    if (EqualsIgnoreCase(text, "true")) return true;
    if (EqualsIgnoreCase(text, "false")) return false;
    return std::nullopt;
}

}  // namespace zevrin
