#pragma once

#include <memory>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tasks.h"

namespace engine {

/// Distinguishes the tasks of an owner that can be stopped as a group.
enum class TaskKind { Other, ComponentRoutine, Tween };

/// Owns and advances all tasks. Only for use in this folder.
class Scheduler : public Singleton<Scheduler> {
public:
    ~Scheduler() { Clear(); }

    template <class T>
    T& Add(std::unique_ptr<T> task, TaskKind kind) {
        T& added = *task;
        entries.push_back({std::move(task), kind});
        return added;
    }
    void Stop(const Tracked* owner, TaskKind kind);

    /// Tasks added after this call first run in the next frame.
    void BeginFrame() { due = entries.size(); }
    void Advance(float delta);
    /// Frees the tasks that have finished or been stopped.
    void Sweep();
    void Clear();

private:
    struct Entry {
        std::unique_ptr<Task> task;
        TaskKind kind;
    };

    std::vector<Entry> entries;
    size_t due = 0;
};

class RoutineTask final : public Task {
public:
    RoutineTask(const Tracked* owner, Routine routine) : Task(owner), routine(std::move(routine)) {}
    static TaskHandle Start(const Tracked* owner, Routine routine, TaskKind kind);

private:
    void Advance(float delta) override;
    /// Runs `routine` as far as possible in this frame. Returns whether it has finished.
    bool Resume(Routine& routine);

    Routine routine;
};

}  // namespace engine
