#include "Zevrin.CoreModule/Events.h"

#include <map>
#include <typeindex>

namespace zevrin::detail {
namespace {

std::multimap<std::type_index, void (*)(const void*)>& EventHandlers() {
    static std::multimap<std::type_index, void (*)(const void*)> handlers;
    return handlers;
}

}  // namespace

bool AddEventHandler(const std::type_info& type, void (*handler)(const void*)) {
    EventHandlers().emplace(type, handler);
    return true;
}

void RaiseEvent(const std::type_info& type, const void* event) {
    for (auto [entry, end] = EventHandlers().equal_range(type); entry != end; ++entry) entry->second(event);
}

}  // namespace zevrin::detail
