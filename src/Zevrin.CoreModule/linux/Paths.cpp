#include "Zevrin.CoreModule/Paths.h"

namespace zevrin {

bool Paths::IsAbsolute(std::string_view path) {
    return path.starts_with('/');
}

std::filesystem::path Paths::ToNative(std::string_view path) {
    return path;
}

std::string Paths::FromNative(const std::filesystem::path& path) {
    return path;
}

}  // namespace zevrin
