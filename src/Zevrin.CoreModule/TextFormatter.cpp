#include "Zevrin.CoreModule/TextFormatter.h"

#include <cctype>

#include "Zevrin.CoreModule/Caches.h"

namespace zevrin {
namespace {

constexpr size_t kRoomForValues = 100;

/// Whether a key may contain this byte. All non-ASCII bytes are allowed, so a key may be Chinese.
bool IsWordByte(unsigned char c) {
    return c >= 0x80 || c == '_' || std::isalnum(c);
}

}  // namespace

TextFormatter::TextFormatter(std::string fmtStr) : formatStr(std::move(fmtStr)) {
    for (size_t open = formatStr.find('{'); open != std::string::npos; open = formatStr.find('{', open + 1)) {
        size_t close = open + 1;
        while (IsWordByte(formatStr[close])) ++close;
        if (close > open + 1 && formatStr[close] == '}') {
            matches.push_back({open, formatStr.substr(open + 1, close - open - 1)});
        }
    }
}

std::string TextFormatter::Format(ITextFormatorProvider& provider) const {
    auto builder = StringBuilderCache::Acquire(formatStr.size() + kRoomForValues);
    size_t copied = 0;
    for (const Match& match : matches) {
        const auto value = provider.GetValue(match.key);
        if (!value) continue;
        builder->append(formatStr, copied, match.start - copied).append(*value);
        copied = match.start + match.key.size() + 2;
    }
    builder->append(formatStr, copied);
    return StringBuilderCache::GetAndRelease(std::move(builder));
}

}  // namespace zevrin
