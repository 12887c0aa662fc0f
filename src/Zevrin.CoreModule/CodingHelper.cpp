#include "Zevrin.CoreModule/CodingHelper.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Buffers.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin {
namespace {

template <class Unit>
std::span<const Unit> WithoutPadding(std::span<const Unit> data) {
    while (!data.empty() && data.back() == 0) data = data.first(data.size() - 1);
    return data;
}

int CountOrNone(size_t count) {
    return count == 0 ? -1 : static_cast<int>(count);
}

}  // namespace

int CodingHelper::GetStringDataCount(std::span<const uint8_t> data) {
    return CountOrNone(WithoutPadding(data).size());
}

int CodingHelper::GetStringDataCount(std::span<const int16_t> data) {
    return CountOrNone(WithoutPadding(data).size());
}

std::string CodingHelper::DecodeUTF8(std::span<const uint8_t> data) {
    return SanitizeUtf8(AsText(WithoutPadding(data)));
}

std::string CodingHelper::DecodeUnicode(std::span<const int16_t> data) {
    const auto units = WithoutPadding(data);
    return ToUtf8(std::u16string(units.begin(), units.end()));
}

void CodingHelper::EncodeUTF8(std::string_view str, std::span<uint8_t> data) {
    if (str.size() > data.size()) {
        Logger::Error("EncodeUTF8 failed! not enough space!");
        return;
    }
    std::fill(std::ranges::copy(AsBytes(str), data.begin()).out, data.end(), 0);
}

void CodingHelper::EncodeUnicode(std::string_view str, std::span<int16_t> data) {
    const std::u16string units = ToUtf16(Utf16Truncate(str, static_cast<int>(data.size())));
    std::fill(std::ranges::copy(units, data.begin()).out, data.end(), 0);
}

std::vector<int16_t> CodingHelper::GetUnicodeChars(std::string_view str) {
    const std::u16string units = ToUtf16(str);
    return {units.begin(), units.end()};
}

int16_t CodingHelper::EncodeFloat16(float value) {
    const int32_t steps = ToInt(value * S_2_C);
    if (!std::in_range<int16_t>(steps)) throw ArgumentOutOfRangeError("float16 convert out of bounds");
    return static_cast<int16_t>(steps);
}

}  // namespace zevrin
