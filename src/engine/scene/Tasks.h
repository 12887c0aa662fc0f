#pragma once

#include <functional>
#include <memory>

#include "Zevrin.CoreModule/Lifetime.h"
#include "engine/scene/Owner.h"

namespace engine {

using namespace zevrin;

/// Work that continues across frames: a delayed call, a routine or a tween. It is cancelled when its owner is
/// destroyed. Tasks advance after the frame's updates, in the order in which they were started.
class Task : public Tracked {
public:
    /// With a null `owner`, the task may run as long as the engine.
    explicit Task(const Tracked* owner) : owner(owner) {}

    bool IsRunning() const { return !stopped && !owner.IsGone(); }
    bool IsOwnedBy(const Tracked* owner) const { return this->owner.Is(owner); }
    /// May be called from within the task.
    void Stop() { stopped = true; }

private:
    friend class Scheduler;
    /// The scheduler calls this once per frame, beginning with the frame after the one in which the task was started.
    virtual void Advance(float delta) = 0;

    Owner owner;
    bool stopped = false;
};

/// Stops a task, or checks whether it is running. Destroying the handle does not stop the task.
class TaskHandle {
public:
    TaskHandle() = default;
    TaskHandle(Task& task) : task(&task) {}

    bool IsRunning() const { return task && task->IsRunning(); }
    void Stop() {
        if (task) task->Stop();
    }

private:
    Ref<Task> task;
};

/// Calls `action` once after `seconds` of game time. With 0 seconds, calls it in the next frame.
TaskHandle CallAfter(const Tracked* owner, float seconds, std::function<void()> action);

}  // namespace engine
