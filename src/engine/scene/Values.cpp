#include "engine/scene/Values.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Palette.h"

namespace engine {
namespace {

using namespace zevrin;

constexpr std::string_view kBlanks = " \t\r\n";
constexpr int kHexadecimal = 16;

[[noreturn]] void Reject(std::string_view text, std::string_view wanted) {
    throw ValueError(Format("\"{0}\" is not {1}", text, wanted));
}

template <class Number, class... Options>
bool ReadWhole(std::string_view text, Number& value, Options... options) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, options...);
    return error == std::errc() && end == text.data() + text.size();
}

template <class Integer>
void ParseInteger(std::string_view text, Integer& value) {
    const std::string_view digits = Trim(text);
    const bool read =
        digits.starts_with("0x") ? ReadWhole(digits.substr(2), value, kHexadecimal) : ReadWhole(digits, value);
    if (!read) Reject(text, "a whole number in range");
}

Color ParseHexColor(std::string_view word) {
    constexpr size_t kShortDigits = 3, kOpaqueDigits = 6, kAllDigits = 8;
    std::string digits(word.substr(1));
    if (digits.size() == kShortDigits) digits = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
    if (digits.size() == kOpaqueDigits) digits += "ff";
    uint32_t rgba = 0;
    if (digits.size() != kAllDigits || !ReadWhole(digits, rgba, kHexadecimal)) Reject(word, "a colour");
    return Color::FromRgba(rgba);
}

}  // namespace

std::vector<std::string_view> SplitWords(std::string_view text) {
    std::vector<std::string_view> words;
    for (size_t start = text.find_first_not_of(kBlanks); start != std::string_view::npos;) {
        const size_t end = text.find_first_of(kBlanks, start);
        words.push_back(text.substr(start, end - start));
        start = text.find_first_not_of(kBlanks, end);
    }
    return words;
}

std::vector<std::string_view> SplitList(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    if (IsBlank(text)) return parts;
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find(separator, start), text.size());
        parts.push_back(Trim(text.substr(start, end - start)));
        start = end + 1;
    }
    return parts;
}

std::vector<float> ParseNumbers(std::string_view text) {
    std::vector<float> numbers;
    for (const std::string_view word : SplitWords(text)) numbers.push_back(Parse<float>(word));
    return numbers;
}

void ParseValue(std::string_view text, std::string& value) {
    value = text;
}

void ParseValue(std::string_view text, bool& value) {
    if (text != "true" && text != "false") Reject(text, "true or false");
    value = text == "true";
}

void ParseValue(std::string_view text, uint8_t& value) {
    ParseInteger(text, value);
}

void ParseValue(std::string_view text, int32_t& value) {
    ParseInteger(text, value);
}

void ParseValue(std::string_view text, uint32_t& value) {
    ParseInteger(text, value);
}

void ParseValue(std::string_view text, float& value) {
    if (!ReadWhole(Trim(text), value) || !std::isfinite(value)) Reject(text, "a number");
}

void ParseValue(std::string_view text, Vec2& value) {
    const std::vector<float> n = ParseNumbers(text);
    if (n.empty() || n.size() > 2) Reject(text, "one or two numbers");
    value = {n.front(), n.back()};
}

void ParseValue(std::string_view text, Vec3& value) {
    const std::vector<float> n = ParseNumbers(text);
    if (n.empty() || n.size() > 3) Reject(text, "one to three numbers");
    value = n.size() == 1 ? Vec3(n[0]) : Vec3(n[0], n[1], n.size() == 3 ? n[2] : 0);
}

void ParseValue(std::string_view text, Quat& value) {
    const std::vector<float> n = ParseNumbers(text);
    if (n.size() != 1 && n.size() != 3) Reject(text, "one or three angles");
    value = n.size() == 1 ? Euler(0, 0, n[0]) : Euler(n[0], n[1], n[2]);
}

void ParseValue(std::string_view text, Color& value) {
    const std::vector<std::string_view> words = SplitWords(text);
    if (words.empty() || words.size() > 2) Reject(text, "a colour");
    const std::optional<Color> color =
        words[0].starts_with('#') ? ParseHexColor(words[0]) : Palette::Instance().Find(words[0]);
    if (!color) Reject(words[0], "a colour of the theme");
    value = words.size() == 2 ? color->WithAlpha(color->a * Parse<float>(words[1])) : *color;
}

int64_t ParseEnum(std::string_view text, std::string_view names, std::span<const int64_t> values) {
    const std::vector<std::string_view> known = SplitList(names);
    for (size_t i = 0; i < known.size(); ++i) {
        if (EqualsIgnoreCase(known[i], text)) return values[i];
    }
    int64_t number = 0;
    if (!ReadWhole(text, number)) Reject(text, "one of " + std::string(names));
    return number;
}

}  // namespace engine
