#pragma once

#include <memory>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tasks.h"

namespace engine {

/// Sets apart the tasks of an owner that are stopped together.
enum class TaskKind { Other, ComponentRoutine, Tween };

/// Owns and advances every Task. For this folder only.
class Scheduler : public Singleton<Scheduler> {
public:
    ~Scheduler() { Clear(); }

    template <class T>
    T& Add(std::unique_ptr<T> task, TaskKind kind) {
        T& added = *task;
        entries_.push_back({std::move(task), kind});
        return added;
    }
    void Stop(const Tracked* owner, TaskKind kind);

    /// Tasks added after this wait for the next frame.
    void BeginFrame() { due_ = entries_.size(); }
    void Advance(float delta);
    /// Frees the tasks that have ended.
    void Sweep();
    void Clear();

private:
    struct Entry {
        std::unique_ptr<Task> task;
        TaskKind kind;
    };

    std::vector<Entry> entries_;
    size_t due_ = 0;
};

class RoutineTask final : public Task {
public:
    RoutineTask(const Tracked* owner, Routine routine) : Task(owner), routine_(std::move(routine)) {}
    static TaskHandle Start(const Tracked* owner, Routine routine, TaskKind kind);

private:
    void Advance(float delta) override;
    /// Runs `routine` as far as it can go in this frame. Returns whether it has ended.
    bool Resume(Routine& routine);

    Routine routine_;
};

}  // namespace engine
