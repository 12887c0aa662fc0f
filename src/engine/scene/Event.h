#pragma once

#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "engine/scene/Owner.h"

namespace engine {

using namespace zevrin;

class Component;
class Node;
struct HandlerInfo;

/// One function that is dropped with its owner. Calling an empty one does nothing.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    /// A null `owner` means that the function needs none.
    Callback(const Tracked* owner, std::function<void(Args...)> function)
        : owner_(owner), function_(std::move(function)) {}

    explicit operator bool() const { return function_ && !owner_.IsGone(); }
    /// The function may replace or clear the callback while it runs.
    void operator()(Args... args) const {
        if (*this) std::function<void(Args...)>{function_}(std::forward<Args>(args)...);
    }

private:
    Owner owner_;
    std::function<void(Args...)> function_;
};

/// One argument for a declared handler: a constant as text, a node, or a value of exactly the parameter's type.
struct Argument {
    std::string text{};
    Ref<Node> node{};
    const void* value = nullptr;
};

/// A call of a declared handler that a layout has wired to an event.
struct WiredCall {
    Ref<Component> target;
    const HandlerInfo* handler = nullptr;
    std::vector<Argument> arguments;
    /// The handler's only parameter takes the event's value.
    bool passesValue = false;
};

/// What all events share; see Event.
class EventBase {
public:
    /// Drops the handlers that `owner` added.
    void Remove(const Tracked* owner);
    /// Drops every handler added by code. Those wired by a layout stay.
    void Clear();

    /// Called before the other handlers. Unlike those, they are carried over to a clone.
    std::vector<WiredCall> wired;

protected:
    using Thunk = std::function<void(const void* const* values)>;
    void AddThunk(const Tracked* owner, Thunk thunk);
    void Fire(const void* const* values);

private:
    struct Listener;
    using Listeners = std::vector<std::shared_ptr<Listener>>;
    void RemoveIf(const std::function<bool(const Listener&)>& matches);

    // Replaced, never changed, so that a firing keeps the list that it began with.
    std::shared_ptr<const Listeners> listeners_;
};

/// Something that happens to a control: `button->onClick.Add(this, [this] { Close(); })`.
///
/// Handlers run in the order added and are dropped with their owners. One added during a firing waits for the next;
/// one removed is not called. An exception from a handler is logged and the rest still run.
template <class... Args>
class Event : public EventBase {
public:
    /// `handler` takes the event's values, or nothing. A null `owner` keeps it as long as the event.
    template <class F>
    void Add(const Tracked* owner, F handler) {
        AddThunk(owner, [handler = std::move(handler)](const void* const* values) mutable {
            Call(handler, values, std::index_sequence_for<Args...>{});
        });
    }

    void operator()(const std::remove_reference_t<Args>&... args) {
        const void* const values[] = {&args..., nullptr};
        Fire(values);
    }

private:
    template <class F, size_t... I>
    static void Call(F& handler, [[maybe_unused]] const void* const* values, std::index_sequence<I...>) {
        if constexpr (std::is_invocable_v<F&>) {
            handler();
        } else {
            handler(*static_cast<const std::remove_reference_t<Args>*>(values[I])...);
        }
    }
};

}  // namespace engine
