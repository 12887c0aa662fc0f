#include "Zevrin.CoreModule/Utf16.h"

#include <utf8.h>

#include <cstdint>
#include <iterator>

namespace zevrin {
namespace {

constexpr char32_t kFirstSupplementary = 0x10000;
constexpr char32_t kLastCodePoint = 0x10FFFF;
constexpr char32_t kLeadSurrogate = 0xD800;
constexpr char32_t kTrailSurrogate = 0xDC00;
constexpr int kSurrogateBits = 10;
constexpr char32_t kSurrogateMask = (1 << kSurrogateBits) - 1;
constexpr size_t kLongestSequence = 4;  // in bytes

bool IsLead(char32_t unit) {
    return (unit & ~kSurrogateMask) == kLeadSurrogate;
}

bool IsTrail(char32_t unit) {
    return (unit & ~kSurrogateMask) == kTrailSurrogate;
}

int UnitCount(char32_t codePoint) {
    return codePoint >= kFirstSupplementary ? 2 : 1;
}

}  // namespace

char32_t NextCodePoint(std::string_view text, size_t& offset) {
    // `utf8::next` would throw an exception for each invalid byte, which is slow.
    if (utf8::find_invalid(text.substr(offset, kLongestSequence)) == 0) {
        ++offset;
        return kReplacementCharacter;
    }
    const char* next = text.data() + offset;
    const char32_t codePoint = utf8::unchecked::next(next);
    offset = static_cast<size_t>(next - text.data());
    return codePoint;
}

void AppendUtf8(std::string& out, char32_t codePoint) {
    if (codePoint > kLastCodePoint || IsLead(codePoint) || IsTrail(codePoint)) codePoint = kReplacementCharacter;
    utf8::unchecked::append(codePoint, std::back_inserter(out));
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    for (size_t offset = 0; offset < text.size();) {
        const char32_t c = NextCodePoint(text, offset);
        if (UnitCount(c) == 1) {
            units += static_cast<char16_t>(c);
        } else {
            units += static_cast<char16_t>(kLeadSurrogate + ((c - kFirstSupplementary) >> kSurrogateBits));
            units += static_cast<char16_t>(kTrailSurrogate + (c & kSurrogateMask));
        }
    }
    return units;
}

std::u32string ToUtf32(std::string_view text) {
    std::u32string codePoints;
    for (size_t offset = 0; offset < text.size();) codePoints += NextCodePoint(text, offset);
    return codePoints;
}

std::string ToUtf8(std::u16string_view units) {
    std::string text;
    for (size_t i = 0; i < units.size(); ++i) {
        char32_t c = units[i];
        if (IsLead(c) && i + 1 < units.size() && IsTrail(units[i + 1])) {
            c = kFirstSupplementary + ((c & kSurrogateMask) << kSurrogateBits) + (units[++i] & kSurrogateMask);
        }
        AppendUtf8(text, c);
    }
    return text;
}

std::string ToUtf8(std::u32string_view codePoints) {
    std::string text;
    for (const char32_t c : codePoints) AppendUtf8(text, c);
    return text;
}

std::string SanitizeUtf8(std::string_view bytes) {
    return utf8::is_valid(bytes.begin(), bytes.end()) ? std::string(bytes) : ToUtf8(ToUtf32(bytes));
}

int Utf16Length(std::string_view text) {
    int length = 0;
    for (size_t offset = 0; offset < text.size();) length += UnitCount(NextCodePoint(text, offset));
    return length;
}

std::string Utf16Substring(std::string_view text, int start, int count) {
    const int64_t end = int64_t{start} + count;
    std::string part;
    int64_t unit = 0;
    for (size_t offset = 0; offset < text.size() && unit < end;) {
        const char32_t c = NextCodePoint(text, offset);
        if (unit >= start && unit + UnitCount(c) <= end) AppendUtf8(part, c);
        unit += UnitCount(c);
    }
    return part;
}

std::string Utf16Truncate(std::string_view text, int maxUnits) {
    return Utf16Substring(text, 0, maxUnits);
}

}  // namespace zevrin
