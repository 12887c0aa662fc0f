/*
 * Keeps the handlers of an event and calls them, first those wired by a layout and then those
 * added by code. Adding and removing build a new list, while Fire walks the one it started with.
 * The Listener objects are shared between these lists, which is how a removal reaches a Fire that
 * is already running.
 */
#include "engine/scene/Event.h"

#include <algorithm>

#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/ListenerCensus.h"
#include "engine/scene/Component.h"
#include "engine/scene/ComponentType.h"

namespace engine {

struct EventBase::Listener {
    Listener(Owner owner, Thunk thunk) : owner(std::move(owner)), thunk(std::move(thunk)) { ListenerCensus::Add(1); }
    Listener(const Listener&) = delete;
    ~Listener() { ListenerCensus::Add(-1); }

    Owner owner;
    Thunk thunk;
    // Set on removal, because an older list held by a running Fire still contains this listener.
    bool removed = false;

    bool IsWanted() const { return !removed && !owner.IsGone(); }
};

void EventBase::AddThunk(const Tracked* owner, Thunk thunk) {
    auto listeners = this->listeners ? std::make_shared<Listeners>(*this->listeners) : std::make_shared<Listeners>();
    // Listeners whose owners are gone are dropped here and in RemoveIf, not at the moment the
    // owner dies.
    std::erase_if(*listeners, [](const auto& listener) { return !listener->IsWanted(); });
    listeners->push_back(std::make_shared<Listener>(Owner(owner), std::move(thunk)));
    this->listeners = std::move(listeners);
}

void EventBase::RemoveIf(const std::function<bool(const Listener&)>& matches) {
    if (!listeners) return;
    auto kept = std::make_shared<Listeners>();
    for (const auto& listener : *listeners) {
        if (matches(*listener)) listener->removed = true;
        if (listener->IsWanted()) kept->push_back(listener);
    }
    listeners = std::move(kept);
}

void EventBase::Remove(const Tracked* owner) {
    RemoveIf([owner](const Listener& listener) { return listener.owner.Is(owner); });
}

void EventBase::Clear() {
    RemoveIf([](const Listener&) { return true; });
}

void EventBase::Fire(const void* const* values) {
    // A handler may move or destroy the event itself, so the code below must not use `this`.
    const std::shared_ptr<const Listeners> listeners = this->listeners;
    // Iterates over a copy, so handlers may change `wired`, and the argument set below is not kept
    // after this call.
    for (WiredCall& call : std::vector(wired)) {
        if (!call.target) continue;
        // This address is valid only while the event fires.
        if (call.passesValue) call.arguments = {Argument{.value = values[0]}};
        Guarded(call.handler->name, [&] { call.handler->invoke(*call.target, call.arguments.data()); });
    }
    if (!listeners) return;
    for (const auto& listener : *listeners) {
        // Tested just before each call, since an earlier handler may have removed this listener or
        // destroyed its owner.
        if (listener->IsWanted()) Guarded("an event handler", [&] { listener->thunk(values); });
    }
}

}  // namespace engine
