#pragma once

#include <functional>
#include <memory>

#include "Zevrin.CoreModule/Lifetime.h"
#include "engine/scene/Owner.h"

namespace engine {

using namespace zevrin;

/// Work that goes on across frames on behalf of an owner, and is dropped with it: a delayed call, a routine or a tween.
/// Tasks advance after the frame's updates, in the order in which they were started.
class Task : public Tracked {
public:
    /// A null `owner` lets the task run as long as the engine.
    explicit Task(const Tracked* owner) : owner_(owner) {}

    bool IsRunning() const { return !stopped_ && !owner_.IsGone(); }
    bool IsOwnedBy(const Tracked* owner) const { return owner_.Is(owner); }
    /// Safe from within the task.
    void Stop() { stopped_ = true; }

private:
    friend class Scheduler;
    /// Once a frame, from the frame after the one in which the task was started.
    virtual void Advance(float delta) = 0;

    Owner owner_;
    bool stopped_ = false;
};

/// Lets a task be stopped or asked about. Dropping the handle leaves the task running.
class TaskHandle {
public:
    TaskHandle() = default;
    TaskHandle(Task& task) : task_(&task) {}

    bool IsRunning() const { return task_ && task_->IsRunning(); }
    void Stop() {
        if (task_) task_->Stop();
    }

private:
    Ref<Task> task_;
};

/// Calls `action` once, after `seconds` of game time; with 0, in the next frame.
TaskHandle CallAfter(const Tracked* owner, float seconds, std::function<void()> action);

}  // namespace engine
