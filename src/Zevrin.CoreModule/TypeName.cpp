#include "Zevrin.CoreModule/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace zevrin {

std::string FullTypeName(const std::type_info& type) {
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                      std::free);
    return name ? name.get() : type.name();
}

std::string ShortTypeName(const std::type_info& type) {
    return WithoutNamespaces(FullTypeName(type));
}

std::string WithoutNamespaces(const std::string& name) {
    const size_t scope = name.rfind("::", name.find('<'));
    return scope == std::string::npos ? name : name.substr(scope + 2);
}

}  // namespace zevrin
