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
    if (graph_) --graph_->liveComponents;
}

void Component::SetActive(bool active) {
    node_->SetActive(active);
}

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    SyncLive();
}

void Component::DestroyComponent() {
    if (lifeEnded_) return;
    EndLife();
    Expire();
    auto& siblings = node_->components_;
    const auto self = std::ranges::find(siblings, this, &std::unique_ptr<Component>::get);
    graph_->FreeAtFrameEnd(std::move(*self));
    siblings.erase(self);
    node_->MarkSubtreeChanged();
}

TaskHandle Component::After(float seconds, std::function<void()> action) {
    return CallAfter(this, seconds, std::move(action));
}

TaskHandle Component::StartRoutine(Routine routine) {
    hasRoutines_ = true;
    return RoutineTask::Start(this, std::move(routine), TaskKind::ComponentRoutine);
}

void Component::StopRoutines() {
    if (std::exchange(hasRoutines_, false)) Scheduler::Instance().Stop(this, TaskKind::ComponentRoutine);
}

void Component::OnUpdate() {
    updates_ = false;
    graph_->Relist(*this);
}

void Component::OnLateUpdate() {
    lateUpdates_ = false;
    graph_->Relist(*this);
}

void Component::Create() {
    if (created_ || lifeEnded_ || node_->IsDormant()) return;
    created_ = true;
    creating_ = true;
    Notify(&Component::OnCreate, "OnCreate");
    creating_ = false;
}

void Component::SyncLive() {
    const bool live = created_ && !creating_ && !lifeEnded_ && enabled_ && node_->IsActiveInHierarchy();
    if (live == live_) return;
    live_ = live;
    graph_->Relist(*this);
    if (live) {
        Notify(&Component::OnEnable, "OnEnable");
    } else {
        Notify(&Component::OnDisable, "OnDisable");
    }
}

void Component::FollowNode() {
    if (node_ && !node_->IsActiveInHierarchy()) StopRoutines();
    SyncLive();
}

void Component::EndLife() {
    if (std::exchange(lifeEnded_, true)) return;
    SyncLive();
    if (created_) Notify(&Component::OnDestroy, "OnDestroy");
}

void Component::Notify(void (Component::*callback)(), const char* name) {
    try {
        (this->*callback)();
    } catch (const std::exception& error) {
        LogEscapedException(Format("{0}::{1} of {2}", ShortTypeName(typeid(*this)), name, node_->Path()), error);
    }
}

}  // namespace engine
