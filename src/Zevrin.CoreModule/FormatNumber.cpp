// Implements the number specs of Format.h. Numbers are rounded in decimal, not in binary: 2.675f becomes 2.68, although
// its exact binary value is slightly smaller.

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>
#include <optional>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"

namespace zevrin::formatting {
namespace {

constexpr int kDefaultDecimals = 2;
constexpr int kMaxPlainDigits = 15;
constexpr int kMinPlainExponent = -4;

/// The number 0.digits × 10^point. `digits` neither begins nor ends with a zero, and is empty for the number zero.
struct Decimal {
    bool negative = false;
    std::string digits;
    int point = 0;

    int Count() const { return static_cast<int>(digits.size()); }
    char DigitAt(int index) const { return index >= 0 && index < Count() ? digits[index] : '0'; }

    void Normalise() {
        digits.erase(digits.find_last_not_of('0') + 1);
        if (digits.empty()) *this = {};
    }

    void RoundToDigits(int count) {
        if (count >= Count()) return;
        const bool up = DigitAt(count) >= '5';
        digits.resize(std::max(count, 0));
        if (up) {
            digits.erase(digits.find_last_not_of('9') + 1);
            if (digits.empty()) {
                digits.push_back('0');
                ++point;
            }
            ++digits.back();
        }
        Normalise();
    }
};

Decimal FromInteger(bool negative, uint64_t magnitude) {
    Decimal number{negative, fmt::to_string(magnitude)};
    number.point = number.Count();
    number.Normalise();
    return number;
}

template <class Real>
Decimal FromReal(Real value) {
    char text[32];
    char* end = std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific).ptr;
    char* exponent = std::find(text, end, 'e');
    Decimal number{value < 0, std::string(text, exponent)};
    std::erase(number.digits, '.');
    std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, number.point);
    ++number.point;
    number.Normalise();
    return number;
}

struct Layout {
    int minWhole = 1;
    int minDecimals = 0;
    int maxDecimals = 0;
    bool grouped = false;
    bool percent = false;
    std::string_view prefix = {};
    std::string_view suffix = {};
};

void AppendLaidOut(std::string& out, Decimal number, const Layout& layout) {
    if (layout.percent && !number.digits.empty()) number.point += 2;
    number.RoundToDigits(number.point + layout.maxDecimals);
    if (number.negative) out += '-';
    out += layout.prefix;
    for (int place = std::max(number.point, layout.minWhole); place > 0; --place) {
        out += number.DigitAt(number.point - place);
        if (layout.grouped && place > 1 && place % 3 == 1) out += ',';
    }
    const int decimals = std::max(number.Count() - number.point, layout.minDecimals);
    if (decimals > 0) out += '.';
    for (int i = 0; i < decimals; ++i) out += number.DigitAt(number.point + i);
    out += layout.suffix;
}

void AppendGeneral(std::string& out, Decimal number, int precision) {
    if (precision > 0) number.RoundToDigits(precision);
    const int exponent = number.point - 1;
    const bool plain = exponent >= kMinPlainExponent && exponent < (precision > 0 ? precision : kMaxPlainDigits);
    if (!plain) number.point = 1;
    AppendLaidOut(out, number, {.maxDecimals = number.Count() - number.point});
    if (!plain) fmt::format_to(std::back_inserter(out), "E{:+03}", exponent);
}

Layout ParsePicture(std::string_view picture) {
    Layout layout{.minWhole = 0, .percent = picture.find('%') != std::string_view::npos};
    const size_t first = std::min(picture.find_first_of("0#."), picture.size());
    const size_t last = std::min(picture.find_first_not_of("0#.,", first), picture.size());
    if (first == last) throw FormatError("number format \"" + std::string(picture) + "\" has no digit");
    layout.prefix = picture.substr(0, first);
    layout.suffix = picture.substr(last);
    bool inDecimals = false;
    for (const char c : picture.substr(first, last - first)) {
        if (c == '.') {
            inDecimals = true;
        } else if (c == ',') {
            layout.grouped = true;
        } else if (inDecimals) {
            ++layout.maxDecimals;
            if (c == '0') layout.minDecimals = layout.maxDecimals;
        } else if (c == '0' || layout.minWhole > 0) {
            ++layout.minWhole;
        }
    }
    return layout;
}

/// A format spec with one letter and at most two digits, such as `F2`.
struct StandardSpec {
    char letter = 'G';
    std::optional<int> precision;

    bool Is(char upper) const { return letter == upper || letter == upper + ('a' - 'A'); }
};

std::optional<StandardSpec> ParseStandard(std::string_view spec) {
    if (spec.empty()) return StandardSpec{};
    const bool letter = (spec[0] >= 'A' && spec[0] <= 'Z') || (spec[0] >= 'a' && spec[0] <= 'z');
    if (!letter || spec.size() > 3 || spec.find_first_not_of("0123456789", 1) != std::string_view::npos) return {};
    StandardSpec standard{spec[0], {}};
    if (spec.size() > 1) std::from_chars(spec.data() + 1, spec.data() + spec.size(), standard.precision.emplace());
    return standard;
}

void AppendDecimal(std::string& out, const Decimal& number, std::string_view spec) {
    const auto standard = ParseStandard(spec);
    if (!standard) return AppendLaidOut(out, number, ParsePicture(spec));
    if (standard->Is('G') || standard->Is('R')) return AppendGeneral(out, number, standard->precision.value_or(0));

    const int decimals = standard->precision.value_or(kDefaultDecimals);
    Layout layout{.minDecimals = decimals, .maxDecimals = decimals, .grouped = !standard->Is('F')};
    if (standard->Is('P')) {
        layout.percent = true;
        layout.suffix = "%";
    } else if (!standard->Is('F') && !standard->Is('N')) {
        throw FormatError("unknown number format \"" + std::string(spec) + '"');
    }
    AppendLaidOut(out, number, layout);
}

/// `bits` is the value in two's complement with its original size, for hexadecimal output.
void AppendWhole(std::string& out, bool negative, uint64_t magnitude, uint64_t bits, std::string_view spec) {
    const auto standard = ParseStandard(spec);
    const int width = standard ? standard->precision.value_or(1) : 1;
    if (spec.empty()) {
        const fmt::format_int digits(magnitude);
        if (negative) out += '-';
        out.append(digits.data(), digits.size());
    } else if (standard && standard->Is('D')) {
        AppendLaidOut(out, FromInteger(negative, magnitude), {.minWhole = std::max(width, 1)});
    } else if (standard && standard->Is('X')) {
        out += fmt::format(fmt::runtime(standard->letter == 'X' ? "{:0{}X}" : "{:0{}x}"), bits, width);
    } else {
        AppendDecimal(out, FromInteger(negative, magnitude), spec);
    }
}

template <class Real>
void AppendAnyReal(std::string& out, Real value, std::string_view spec) {
    if (std::isnan(value)) {
        out += "NaN";
    } else if (std::isinf(value)) {
        out += value < 0 ? "-Infinity" : "Infinity";
    } else {
        AppendDecimal(out, FromReal(value), spec);
    }
}

}  // namespace

void AppendInteger(std::string& out, int64_t value, int bytes, std::string_view spec) {
    const auto bits = static_cast<uint64_t>(value);
    AppendWhole(out, value < 0, value < 0 ? 0 - bits : bits, bits & (~uint64_t{0} >> (64 - 8 * bytes)), spec);
}

void AppendUnsigned(std::string& out, uint64_t value, std::string_view spec) {
    AppendWhole(out, false, value, value, spec);
}

void AppendReal(std::string& out, float value, std::string_view spec) {
    AppendAnyReal(out, value, spec);
}

void AppendReal(std::string& out, double value, std::string_view spec) {
    AppendAnyReal(out, value, spec);
}

}  // namespace zevrin::formatting
