#include "engine/scene/Engine.h"

#include "Zevrin.CoreModule/Errors.h"
#include "engine/scene/SceneGraph.h"
#include "engine/scene/Scheduler.h"
#include "engine/scene/Time.h"

namespace engine {

void Engine::Step(float delta, float realDelta) {
    if (stepping_) throw InvalidOperationError("a frame cannot be stepped from within a frame");
    stepping_ = true;
    delta_ = delta;
    realDelta_ = realDelta;
    now_ += delta;
    real_ += realDelta;
    ++frameCount_;

    Scheduler& scheduler = Scheduler::Instance();
    scheduler.BeginFrame();
    for (size_t phase = 0; phase < kPhaseCount; ++phase) RunPhase(Phase(phase));
    // Free the tasks first: the local variables of a cancelled routine may still use its owner.
    scheduler.Sweep();
    SceneGraph::Instance().FreeDestroyed();
    stepping_ = false;
}

void Engine::RunPhase(Phase phase) {
    SceneGraph& graph = SceneGraph::Instance();
    if (phase == Phase::Loads) {
        graph.AdvanceLoad();
    } else if (phase == Phase::Update) {
        graph.RunStarts();
        graph.RunUpdates();
        Scheduler::Instance().Advance(delta_);
    } else if (phase == Phase::LateUpdate) {
        graph.RunLateUpdates();
    }
    hooks_[size_t(phase)]();
}

void Engine::AddHook(Phase phase, const Tracked* owner, std::function<void()> hook) {
    hooks_[size_t(phase)].Add(owner, std::move(hook));
}

bool Engine::IsQuitting() const {
    const SceneGraph* graph = SceneGraph::TryInstance();
    return quitting_ || (graph && graph->IsShuttingDown());
}

float Time::Delta() {
    return Engine::Instance().delta_;
}

float Time::Now() {
    return float(Engine::Instance().now_);
}

float Time::RealDelta() {
    return Engine::Instance().realDelta_;
}

float Time::Real() {
    return float(RealPrecise());
}

double Time::RealPrecise() {
    return Engine::Instance().real_;
}

int64_t Time::FrameCount() {
    return Engine::Instance().frameCount_;
}

}  // namespace engine
