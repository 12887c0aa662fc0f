#include "Zevrin.CoreModule/ListenerList.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/ListenerCensus.h"

namespace zevrin {

ListenerListBase::Notification::Notification(ListenerListBase& list, bool lastFirst)
    : list(&list), outer(std::exchange(list.notification, this)), count(list.entries.size()), lastFirst(lastFirst) {}

ListenerListBase::Notification::~Notification() {
    if (!list) return;
    list->notification = outer;
    list->Compact();
}

void* ListenerListBase::Notification::Next() {
    while (list && visited < count) {
        const size_t index = lastFirst ? count - 1 - visited : visited;
        ++visited;
        const Entry& entry = list->entries[index];
        if (entry.owner && entry.owner->IsListening()) return entry.listener;
    }
    return nullptr;
}

ListenerListBase::~ListenerListBase() {
    for (Notification* running = notification; running; running = running->outer) running->list = nullptr;
    ListenerCensus::Add(-std::ssize(entries));
}

size_t ListenerListBase::Count() const {
    return std::ranges::count_if(entries, [](const auto& entry) { return entry.Get() != nullptr; });
}

void ListenerListBase::Clear() {
    for (auto& entry : entries) entry.owner.Reset();
    Compact();
}

bool ListenerListBase::Add(void* listener, const Tracked* owner) {
    if (!listener || Contains(listener)) return false;
    if (!owner) throw ArgumentError("a listener must derive from Tracked");
    Compact();
    entries.push_back({listener, owner});
    ListenerCensus::Add(1);
    return true;
}

bool ListenerListBase::Remove(const void* listener) {
    const auto entry = std::ranges::find(entries, listener, &Entry::Get);
    if (!listener || entry == entries.end()) return false;
    entry->owner.Reset();
    Compact();
    return true;
}

bool ListenerListBase::Contains(const void* listener) const {
    return listener && std::ranges::find(entries, listener, &Entry::Get) != entries.end();
}

// Does nothing during a notification, because that would change the positions of the listeners.
void ListenerListBase::Compact() {
    if (notification) return;
    const size_t dead = std::erase_if(entries, [](const auto& entry) { return !entry.owner; });
    ListenerCensus::Add(-static_cast<ptrdiff_t>(dead));
}

}  // namespace zevrin
