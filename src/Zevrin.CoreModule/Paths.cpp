#include "Zevrin.CoreModule/Paths.h"

namespace zevrin {

std::string Paths::Parent(std::string_view path) {
    return FromNative(ToNative(path).parent_path());
}

std::string Paths::Name(std::string_view path) {
    return FromNative(ToNative(path).filename());
}

std::string Paths::Stem(std::string_view path) {
    return FromNative(ToNative(path).stem());
}

std::string Paths::Extension(std::string_view path) {
    return FromNative(ToNative(path).extension());
}

}  // namespace zevrin
