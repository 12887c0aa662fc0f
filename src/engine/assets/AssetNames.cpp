#include "engine/assets/AssetNames.h"

#include <algorithm>

namespace engine {
namespace {

bool IsNameCharacter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' || c == '-' ||
           c == '.';
}

}  // namespace

AssetReference AssetReference::Parse(std::string_view text) {
    if (text.starts_with(kMark)) text.remove_prefix(1);
    const size_t colon = text.find(':');
    if (colon == std::string_view::npos) return {text, DefaultAssetName(text)};
    return {text.substr(0, colon), text.substr(colon + 1)};
}

bool IsValidArchiveName(std::string_view name) {
    for (;;) {
        const size_t slash = name.find('/');
        const std::string_view part = name.substr(0, slash);
        if (part.empty() || part.starts_with('.') || !std::ranges::all_of(part, IsNameCharacter)) return false;
        if (slash == std::string_view::npos) return true;
        name.remove_prefix(slash + 1);
    }
}

std::string_view DefaultAssetName(std::string_view archiveName) {
    const std::string_view last = archiveName.substr(archiveName.rfind('/') + 1);
    return last.substr(0, last.rfind('.'));
}

std::string FoldAssetName(std::string_view name) {
    std::string folded(name);
    for (char& c : folded) {
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return folded;
}

}  // namespace engine
