#include "Zevrin.CoreModule/Paths.h"

#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin {

bool Paths::IsAbsolute(std::string_view path) {
    return ToNative(path).is_absolute();
}

std::filesystem::path Paths::ToNative(std::string_view path) {
    const std::u16string units = ToUtf16(path);
    return std::wstring(units.begin(), units.end());
}

std::string Paths::FromNative(const std::filesystem::path& path) {
    const std::wstring units = path.generic_wstring();
    return ToUtf8(std::u16string(units.begin(), units.end()));
}

}  // namespace zevrin
