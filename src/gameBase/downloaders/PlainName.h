#pragma once

#include <algorithm>
#include <string_view>

namespace tyrsk {

/// Returns whether a text from a server is safe as a file name: only letters, digits, "-" and "_".
inline bool IsPlainName(std::string_view name) {
    constexpr size_t kMaxLength = 128;
    return !name.empty() && name.size() <= kMaxLength && std::ranges::all_of(name, [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' || c == '_';
    });
}

}  // namespace tyrsk
