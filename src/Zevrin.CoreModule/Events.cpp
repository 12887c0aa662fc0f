#include "Zevrin.CoreModule/Events.h"

#include <typeindex>
#include <unordered_map>
#include <vector>

#include "Zevrin.CoreModule/Guarded.h"

namespace zevrin::detail {
namespace {

using Handler = void (*)(const void*);

std::unordered_map<std::type_index, std::vector<Handler>>& EventHandlers() {
    static std::unordered_map<std::type_index, std::vector<Handler>> handlers;
    return handlers;
}

}  // namespace

bool AddEventHandler(const std::type_info& type, void (*handler)(const void*)) {
    EventHandlers()[type].push_back(handler);
    return true;
}

void RaiseEvent(const std::type_info& type, const void* event) {
    const auto handlers = EventHandlers().find(type);
    if (handlers == EventHandlers().end()) return;
    for (const Handler handler : handlers->second) Guarded(type, [&] { handler(event); });
}

}  // namespace zevrin::detail
