/*
 * Advances the clocks and runs one frame as a fixed series of phases, each with the engine's own
 * work first and the hooks after it. Cleanup follows the last phase, so hooks of any phase run
 * before the objects destroyed in this frame are freed. The Time functions read the clocks that
 * Step has set, so they give the same answer throughout a frame.
 */
#include "engine/scene/Engine.h"

#include "Zevrin.CoreModule/Errors.h"
#include "engine/scene/SceneGraph.h"
#include "engine/scene/Scheduler.h"
#include "engine/scene/Time.h"

namespace engine {

void Engine::Step(float delta, float realDelta) {
    // Checked before the clocks change, so a refused nested call leaves the running frame's times
    // intact.
    if (stepping) throw InvalidOperationError("a frame cannot be stepped from within a frame");
    stepping = true;
    this->delta = delta;
    this->realDelta = realDelta;
    now += delta;
    real += realDelta;
    ++frameCount;

    Scheduler& scheduler = Scheduler::Instance();
    scheduler.BeginFrame();
    for (size_t phase = 0; phase < kPhaseCount; ++phase) RunPhase(Phase(phase));
    // Free the tasks first: the local variables of a cancelled routine may still use its owner.
    scheduler.Sweep();
    SceneGraph::Instance().FreeDestroyed();
    stepping = false;
}

void Engine::RunPhase(Phase phase) {
    SceneGraph& graph = SceneGraph::Instance();
    if (phase == Phase::Loads) {
        graph.AdvanceLoad();
    } else if (phase == Phase::Update) {
        graph.RunStarts();
        graph.RunUpdates();
        Scheduler::Instance().Advance(delta);
    } else if (phase == Phase::LateUpdate) {
        graph.RunLateUpdates();
    }
    // Phases without a branch above consist of their hooks alone.
    hooks[size_t(phase)]();
}

void Engine::AddHook(Phase phase, const Tracked* owner, std::function<void()> hook) {
    hooks[size_t(phase)].Add(owner, std::move(hook));
}

bool Engine::IsQuitting() const {
    const SceneGraph* graph = SceneGraph::TryInstance();
    return quitting || (graph && graph->IsShuttingDown());
}

float Time::Delta() {
    return Engine::Instance().delta;
}

float Time::Now() {
    // The sum is kept as a double because a float gets coarse: from 262144 seconds, about three
    // days, its steps are 1/32 second.
    return float(Engine::Instance().now);
}

float Time::RealDelta() {
    return Engine::Instance().realDelta;
}

float Time::Real() {
    return float(RealPrecise());
}

double Time::RealPrecise() {
    return Engine::Instance().real;
}

int64_t Time::FrameCount() {
    return Engine::Instance().frameCount;
}

}  // namespace engine
