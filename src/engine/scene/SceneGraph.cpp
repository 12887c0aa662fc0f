#include "engine/scene/SceneGraph.h"

#include <utility>

#include "Zevrin.CoreModule/Guarded.h"
#include "engine/scene/Scheduler.h"

namespace engine {
namespace {

constexpr float kLoadBegunProgress = 0.5f;

}  // namespace

SceneGraph::SceneGraph() {
    Runtime::Current().BeforeShutdown([] { Instance().ShutDown(); });
}

void SceneGraph::ShutDown() {
    shuttingDown_ = true;
    populate_ = nullptr;
    DestroyRoots(*current_);
    DestroyRoots(lasting_);
    if (Scheduler* scheduler = Scheduler::TryInstance()) scheduler->Clear();
    FreeDestroyed();
}

void SceneGraph::DestroyRoots(Scene& scene) {
    // Destroy the last root first, because later roots are more likely to depend on earlier ones.
    while (!scene.roots_.empty()) scene.roots_.back()->Destroy();
}

void SceneGraph::FreeDestroyed() {
    // A destructor may destroy more objects.
    while (!destroyed_.empty()) {
        const std::unique_ptr<Tracked> last = std::move(destroyed_.back());
        destroyed_.pop_back();
    }
}

std::shared_ptr<const SceneLoad> SceneGraph::BeginLoad(std::string name, std::function<void()> populate) {
    if (load_) load_->done = true;
    load_ = std::make_shared<SceneLoad>(std::move(name));
    populate_ = std::move(populate);
    return load_;
}

void SceneGraph::AdvanceLoad() {
    if (!load_) return;
    // Wait for one frame, so that a loading screen is drawn before the long frame of the load.
    if (load_->progress < kLoadBegunProgress) {
        load_->progress = kLoadBegunProgress;
        return;
    }
    const std::shared_ptr<SceneLoad> load = std::exchange(load_, nullptr);
    const std::function<void()> populate = std::exchange(populate_, nullptr);
    DestroyRoots(*current_);
    current_->End();
    FreeAtFrameEnd(std::exchange(current_, std::make_unique<Scene>(load->name)));
    if (populate) Guarded("the load of scene " + load->name, populate);
    load->progress = 1;
    load->done = true;
    loaded_();
}

void SceneGraph::Relist(Component& component) {
    if (component.live_ && !component.started_) {
        unstarted_.emplace_back(&component);
        return;
    }
    updates_.Set(component, component.live_ && component.updates_);
    lateUpdates_.Set(component, component.live_ && component.lateUpdates_);
}

void SceneGraph::RunStarts() {
    // The list grows when an OnStart adds components.
    for (size_t i = 0; i < unstarted_.size(); ++i) {
        Component* component = unstarted_[i].Get();
        if (!component || !component->live_ || component->started_) continue;
        component->started_ = true;
        Relist(*component);
        component->Notify(&Component::OnStart, "OnStart");
    }
    unstarted_.clear();
}

void SceneGraph::Run(FrameList& list, void (Component::*callback)(), const char* name) {
    list.CloseGaps();
    const size_t count = list.entries.size();
    for (size_t i = 0; i < count; ++i) {
        if (Component* component = list.entries[i]) component->Notify(callback, name);
    }
}

void SceneGraph::FrameList::Set(Component& component, bool listed) {
    int32_t& place = component.*slot;
    if (listed == (place != Component::kUnlisted)) return;
    if (listed) {
        place = int32_t(entries.size());
        entries.push_back(&component);
    } else {
        entries[place] = nullptr;
        place = Component::kUnlisted;
        hasGaps = true;
    }
}

void SceneGraph::FrameList::CloseGaps() {
    if (!std::exchange(hasGaps, false)) return;
    std::erase(entries, nullptr);
    for (size_t i = 0; i < entries.size(); ++i) entries[i]->*slot = int32_t(i);
}

void SceneGraph::ForEachComponent(Node& subtree, Order order, void (Component::*action)()) {
    const size_t first = gathered_.size();
    Gather(subtree, order);
    const size_t end = gathered_.size();
    for (size_t i = first; i < end; ++i) (gathered_[i]->*action)();
    gathered_.resize(first);
}

void SceneGraph::Gather(Node& node, Order order) {
    const auto gatherOwn = [&] {
        for (const auto& component : node.components_) gathered_.push_back(component.get());
    };
    if (order == Order::TopDown) gatherOwn();
    for (const auto& child : node.children_) Gather(*child, order);
    if (order == Order::LeavesFirst) gatherOwn();
}

}  // namespace engine
