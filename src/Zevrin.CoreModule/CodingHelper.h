#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace zevrin {

/// Converts text and fixed-point numbers to and from their wire forms. Ill-formed text reads as U+FFFD.
class CodingHelper {
public:
    static constexpr float S_2_C = 200.0f;
    static constexpr float F_C_S = 0.005f;

    /// Index of the last non-zero element plus one; -1 when there is none.
    static int GetStringDataCount(std::span<const uint8_t> data);
    static int GetStringDataCount(std::span<const int16_t> data);

    /// A zero-padded text field. Only trailing zeros are dropped.
    static std::string DecodeUTF8(std::span<const uint8_t> data);
    static std::string DecodeUnicode(std::span<const int16_t> data);

    /// Fills a field and zeroes its tail. Text that does not fit is logged and leaves the field as it was.
    static void EncodeUTF8(std::string_view str, std::span<uint8_t> data);
    /// Fills a field and zeroes its tail. Longer text is cut, with no terminator.
    static void EncodeUnicode(std::string_view str, std::span<int16_t> data);
    /// The UTF-16 units of a text, for a counted text field.
    static std::vector<int16_t> GetUnicodeChars(std::string_view str);

    static int32_t EncodeFloat32(float value) { return std::bit_cast<int32_t>(value); }
    static float DecodeFloat32(int32_t bits) { return std::bit_cast<float>(bits); }
    /// Steps of 0.005, cut toward zero. Throws beyond about ±163.84.
    static int16_t EncodeFloat16(float value);
    static float DecodeFloat16(int16_t half) { return static_cast<float>(half) * F_C_S; }
};

/// A message's text field of N UTF-16 units: `szName = "Li"`, `szName.Text()`.
template <size_t N>
struct FixedText : std::array<int16_t, N> {
    constexpr FixedText() : std::array<int16_t, N>{} {}
    FixedText(std::string_view text) { CodingHelper::EncodeUnicode(text, *this); }
    FixedText(const std::string& text) : FixedText(std::string_view(text)) {}
    FixedText(const char* text) : FixedText(std::string_view(text)) {}

    std::string Text() const { return CodingHelper::DecodeUnicode(*this); }
};

/// A message's text field of N UTF-8 bytes.
template <size_t N>
struct FixedUtf8 : std::array<uint8_t, N> {
    constexpr FixedUtf8() : std::array<uint8_t, N>{} {}
    FixedUtf8(std::string_view text) : FixedUtf8() { CodingHelper::EncodeUTF8(text, *this); }
    FixedUtf8(const std::string& text) : FixedUtf8(std::string_view(text)) {}
    FixedUtf8(const char* text) : FixedUtf8(std::string_view(text)) {}

    std::string Text() const { return CodingHelper::DecodeUTF8(*this); }
};

}  // namespace zevrin
