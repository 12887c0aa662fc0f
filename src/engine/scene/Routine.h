#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

#include "engine/scene/Tasks.h"

namespace engine {

/// A function that can wait for later frames:
///
///     Routine Toast::Fade() {
///         co_await Seconds(2);
///         co_await Until([this] { return !held; });
///         co_await SlideOut();  // another routine
///     }
///     StartRoutine(Fade());
///
/// A cancelled routine never continues, and its local variables are destroyed by the end of the frame. Pass parameters
/// by value, and keep Refs instead of pointers across a wait. A lambda with captures must not be a routine.
class [[nodiscard]] Routine {
public:
    struct promise_type {
        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        /// The condition for which the routine waits, checked once per frame. Empty for a wait of one frame.
        std::function<bool()> ready;
        /// The routine that this one waits for.
        Routine* inner = nullptr;
        std::exception_ptr error;
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    ~Routine() {
        if (handle) handle.destroy();
    }

    bool await_ready() const { return false; }
    void await_suspend(Handle outer) { outer.promise().inner = this; }
    /// Rethrows the exception of an inner routine in the outer one.
    void await_resume() const;

private:
    friend class RoutineTask;
    explicit Routine(Handle handle) : handle(handle) {}

    Handle handle;
};

/// Waits for the next frame.
using NextFrame = std::suspend_always;

/// Waits until `condition` is true. Checks it at once, and then in every frame.
class Until {
public:
    explicit Until(std::function<bool()> condition) : condition(std::move(condition)) {}
    bool await_ready() const { return condition(); }
    void await_suspend(Routine::Handle routine) { routine.promise().ready = std::move(condition); }
    void await_resume() const {}

private:
    std::function<bool()> condition;
};

/// Waits for `seconds` of game time, but for at least one frame.
class Seconds {
public:
    explicit Seconds(float seconds) : seconds(seconds) {}
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle routine) const;
    void await_resume() const {}

private:
    float seconds;
};

/// Runs `routine` up to its first wait, and continues it in later frames while `owner` exists, active or not.
/// Components have their own StartRoutine, which also cancels the routine when the node is deactivated.
TaskHandle RunRoutine(const Tracked* owner, Routine routine);

}  // namespace engine
