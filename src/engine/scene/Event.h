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

/// A function with an owner. Calling it does nothing when it is empty or its owner has been destroyed.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    /// With a null `owner`, the function can always be called.
    Callback(const Tracked* owner, std::function<void(Args...)> function)
        : owner(owner), function(std::move(function)) {}

    explicit operator bool() const { return function && !owner.IsGone(); }
    /// The function may replace or clear the callback while it runs.
    void operator()(Args... args) const {
        if (*this) std::function<void(Args...)>{function}(std::forward<Args>(args)...);
    }

private:
    Owner owner;
    std::function<void(Args...)> function;
};

/// One argument for a declared handler: a constant as text, a node, or the address of a value of exactly the
/// parameter's type.
struct Argument {
    std::string text{};
    Ref<Node> node{};
    const void* value = nullptr;
};

/// A call of a declared handler that a layout has connected to an event.
struct WiredCall {
    Ref<Component> target;
    const HandlerInfo* handler = nullptr;
    std::vector<Argument> arguments;
    /// Whether the handler's only parameter receives the event's value.
    bool passesValue = false;
};

class EventBase {
public:
    /// Removes the handlers that `owner` added.
    void Remove(const Tracked* owner);
    /// Removes all handlers added by code. The handlers connected by a layout stay.
    void Clear();

    /// The handlers connected by a layout. They are called before the others, and only they are copied to a clone.
    std::vector<WiredCall> wired;

protected:
    using Thunk = std::function<void(const void* const* values)>;
    void AddThunk(const Tracked* owner, Thunk thunk);
    void Fire(const void* const* values);

private:
    struct Listener;
    using Listeners = std::vector<std::shared_ptr<Listener>>;
    void RemoveIf(const std::function<bool(const Listener&)>& matches);

    // Adding or removing a handler replaces this list and does not change it, so a running Fire keeps the list with
    // which it began.
    std::shared_ptr<const Listeners> listeners;
};

/// The handlers for something that happens, such as a click: `button->onClick.Add(this, [this] { Close(); })`.
///
/// Handlers run in the order in which they were added, and are removed when their owners are destroyed. While the event
/// fires, a new handler is not called yet, and a removed handler is no longer called. An exception from a handler is
/// logged, and the other handlers still run.
template <class... Args>
class Event : public EventBase {
public:
    /// `handler` takes the event's values, or no parameters. With a null `owner`, it stays as long as the event exists.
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
