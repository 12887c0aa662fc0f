#include "app/hotfix/ModuleObject.h"

namespace tyrsk {

ScriptRef ModuleObject::Method(std::string_view name, size_t paramCount) const {
    std::pair key(std::string(name), paramCount);
    if (const auto known = methods.find(key); known != methods.end()) return known->second;
    return methods.emplace(std::move(key), instance.Function(name, paramCount + 1)).first->second;
}

}  // namespace tyrsk
