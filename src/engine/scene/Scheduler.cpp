/*
 * Advances delayed calls, routines and tweens, and frees them once they have ended. A frame calls
 * BeginFrame, which fixes how many entries are due, then Advance, then Sweep. Stopping only sets a
 * flag, so tasks may stop each other during Advance, and the entries stay in place until Sweep.
 */
#include "engine/scene/Scheduler.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Guarded.h"

namespace engine {
namespace {

class Timer final : public Task {
public:
    Timer(const Tracked* owner, float seconds, std::function<void()> action)
        : Task(owner), action(std::move(action)), remaining(seconds) {}

private:
    void Advance(float delta) override {
        remaining -= delta;
        if (remaining > 0) return;
        // Stopped before the call, so the action runs once and already sees its handle as not
        // running.
        Stop();
        Guarded("a delayed call", action);
    }

    std::function<void()> action;
    double remaining;
};

}  // namespace

TaskHandle CallAfter(const Tracked* owner, float seconds, std::function<void()> action) {
    return Scheduler::Instance().Add(std::make_unique<Timer>(owner, seconds, std::move(action)), TaskKind::Other);
}

void Scheduler::Stop(const Tracked* owner, TaskKind kind) {
    for (const Entry& entry : entries) {
        if (entry.kind == kind && entry.task->IsOwnedBy(owner)) entry.task->Stop();
    }
}

void Scheduler::Advance(float delta) {
    for (size_t i = 0; i < due; ++i) {
        // Refers to the task itself, not to its entry, because a task that starts another may make
        // the vector move its entries.
        Task& task = *entries[i].task;
        if (!task.IsRunning()) continue;
        try {
            task.Advance(delta);
        } catch (const std::exception& error) {
            task.Stop();
            LogEscapedException(entries[i].kind == TaskKind::Tween ? "a tween" : "a routine", error);
        }
    }
}

void Scheduler::Sweep() {
    // Free the tasks only when the list is consistent again, because their destructors may start or stop other tasks.
    std::vector<std::unique_ptr<Task>> ended;
    for (Entry& entry : entries) {
        if (!entry.task->IsRunning()) ended.push_back(std::move(entry.task));
    }
    std::erase_if(entries, [](const Entry& entry) { return !entry.task; });
    due = 0;
}

void Scheduler::Clear() {
    // Repeats because destructors run by Sweep may start new tasks.
    while (!entries.empty()) {
        for (const Entry& entry : entries) entry.task->Stop();
        Sweep();
    }
}

}  // namespace engine
