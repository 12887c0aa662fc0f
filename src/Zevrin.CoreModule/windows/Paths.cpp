#include "Zevrin.CoreModule/Paths.h"

#include <algorithm>

#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin {

// The compiler's library does not know network paths, such as //server/folder. It treats them as relative, and its
// generic_wstring removes their first slash. Many schools and companies keep the users' folders on such a path.
bool Paths::IsAbsolute(std::string_view path) {
    return path.starts_with("//") || path.starts_with("\\\\") || ToNative(path).is_absolute();
}

std::filesystem::path Paths::ToNative(std::string_view path) {
    const std::u16string units = ToUtf16(path);
    return std::wstring(units.begin(), units.end());
}

std::string Paths::FromNative(const std::filesystem::path& path) {
    std::wstring units = path.native();
    std::ranges::replace(units, L'\\', L'/');
    return ToUtf8(std::u16string(units.begin(), units.end()));
}

}  // namespace zevrin
