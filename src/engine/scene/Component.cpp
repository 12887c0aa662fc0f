#include "engine/scene/Component.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/TypeName.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneGraph.h"
#include "engine/scene/Scheduler.h"

namespace engine {

COMPONENT(Component, Component) {
    PROPERTY(enabled, IsEnabled, SetEnabled);
    HANDLER(SetActive);
}

Component::~Component() {
    if (graph) --graph->liveComponents;
}

void Component::SetActive(bool active) {
    node->SetActive(active);
}

void Component::SetEnabled(bool enabled) {
    this->enabled = enabled;
    SyncLive();
}

void Component::DestroyComponent() {
    if (lifeEnded) return;
    EndLife();
    Expire();
    auto& siblings = node->components;
    const auto self = std::ranges::find(siblings, this, &std::unique_ptr<Component>::get);
    graph->FreeAtFrameEnd(std::move(*self));
    siblings.erase(self);
    node->MarkSubtreeChanged();
}

TaskHandle Component::After(float seconds, std::function<void()> action) {
    return CallAfter(this, seconds, std::move(action));
}

TaskHandle Component::StartRoutine(Routine routine) {
    hasRoutines = true;
    return RoutineTask::Start(this, std::move(routine), TaskKind::ComponentRoutine);
}

void Component::StopRoutines() {
    if (std::exchange(hasRoutines, false)) Scheduler::Instance().Stop(this, TaskKind::ComponentRoutine);
}

void Component::OnUpdate() {
    updates = false;
    graph->Relist(*this);
}

void Component::OnLateUpdate() {
    lateUpdates = false;
    graph->Relist(*this);
}

void Component::Create() {
    if (created || lifeEnded || node->IsDormant()) return;
    created = true;
    creating = true;
    Notify(&Component::OnCreate, "OnCreate");
    creating = false;
}

void Component::SyncLive() {
    const bool live = created && !creating && !lifeEnded && enabled && node->IsActiveInHierarchy();
    if (live == this->live) return;
    this->live = live;
    graph->Relist(*this);
    if (live) {
        Notify(&Component::OnEnable, "OnEnable");
    } else {
        Notify(&Component::OnDisable, "OnDisable");
    }
}

void Component::FollowNode() {
    if (node && !node->IsActiveInHierarchy()) StopRoutines();
    SyncLive();
}

void Component::EndLife() {
    if (std::exchange(lifeEnded, true)) return;
    SyncLive();
    if (created) Notify(&Component::OnDestroy, "OnDestroy");
}

void Component::Notify(void (Component::*callback)(), const char* name) {
    try {
        (this->*callback)();
    } catch (const std::exception& error) {
        LogEscapedException(Format("{0}::{1} of {2}", ShortTypeName(typeid(*this)), name, node->Path()), error);
    }
}

}  // namespace engine
