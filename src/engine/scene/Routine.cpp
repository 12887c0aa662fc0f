/*
 * Runs coroutines as scheduler tasks. Start resumes a routine at once up to its first wait, and
 * later calls of Advance continue it when its wait is over. An exception is stored in the promise
 * and rethrown by await_resume, either in the outer routine or, for the outermost one, out of
 * Advance.
 */
#include "engine/scene/Routine.h"

#include "Zevrin.CoreModule/Guarded.h"
#include "engine/scene/Scheduler.h"
#include "engine/scene/Time.h"

namespace engine {

void Routine::await_resume() const {
    if (handle.promise().error) std::rethrow_exception(handle.promise().error);
}

void Seconds::await_suspend(Routine::Handle routine) const {
    routine.promise().ready = [remaining = double(seconds)]() mutable { return (remaining -= Time::Delta()) <= 0; };
}

TaskHandle RunRoutine(const Tracked* owner, Routine routine) {
    return RoutineTask::Start(owner, std::move(routine), TaskKind::Other);
}

TaskHandle RoutineTask::Start(const Tracked* owner, Routine routine, TaskKind kind) {
    RoutineTask& task = Scheduler::Instance().Add(std::make_unique<RoutineTask>(owner, std::move(routine)), kind);
    if (task.IsRunning()) Guarded("a routine", [&] { task.Advance(0); });
    return task;
}

void RoutineTask::Advance(float) {
    if (!Resume(routine)) return;
    Stop();
    routine.await_resume();
}

// Works from the innermost routine outwards: an outer routine resumes only when its inner one is
// done.
bool RoutineTask::Resume(Routine& routine) {
    Routine::promise_type& state = routine.handle.promise();
    do {
        if (state.inner ? !Resume(*state.inner) : state.ready && !state.ready()) return false;
        // The condition or the inner routine may have stopped this task or destroyed its owner.
        if (!IsRunning()) return false;
        // Clear the old wait before resuming, because the routine sets its next one during the
        // call.
        state.inner = nullptr;
        state.ready = nullptr;
        routine.handle.resume();
    } while (state.inner);  // an inner routine begins at once
    return routine.handle.done();
}

}  // namespace engine
