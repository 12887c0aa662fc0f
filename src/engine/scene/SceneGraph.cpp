/*
 * Keeps the two scenes, the lists of components to start and update, and the objects waiting to be
 * freed. Relist sends a live component first to the unstarted list, and RunStarts then moves it to
 * the update lists that it asks for. A load takes two calls of AdvanceLoad: one only reports
 * progress, the next swaps the scenes and populates the new one. Callbacks may change these lists
 * while they are being walked, so the loops use indexes and tolerate gaps.
 */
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
    shuttingDown = true;
    populate = nullptr;
    DestroyRoots(*current);
    DestroyRoots(lasting);
    if (Scheduler* scheduler = Scheduler::TryInstance()) scheduler->Clear();
    FreeDestroyed();
}

void SceneGraph::DestroyRoots(Scene& scene) {
    // Destroy the last root first, because later roots are more likely to depend on earlier ones.
    while (!scene.roots.empty()) scene.roots.back()->Destroy();
}

void SceneGraph::FreeDestroyed() {
    // A destructor may destroy more objects.
    while (!destroyed.empty()) {
        // Taken off the list before it dies at the end of this iteration, because its destructor
        // may add to the same list.
        const std::unique_ptr<Tracked> last = std::move(destroyed.back());
        destroyed.pop_back();
    }
}

std::shared_ptr<const SceneLoad> SceneGraph::BeginLoad(std::string name, std::function<void()> populate) {
    // Whoever polls the replaced load sees it done, with its progress still below 1.
    if (load) load->done = true;
    load = std::make_shared<SceneLoad>(std::move(name));
    this->populate = std::move(populate);
    return load;
}

void SceneGraph::AdvanceLoad() {
    if (!load) return;
    // Wait for one frame, so that a loading screen is drawn before the long frame of the load.
    if (load->progress < kLoadBegunProgress) {
        load->progress = kLoadBegunProgress;
        return;
    }
    // Both members are emptied first, so a load begun by a destructor or by `populate` is kept for
    // later calls and does not mark this one as replaced.
    const std::shared_ptr<SceneLoad> load = std::exchange(this->load, nullptr);
    const std::function<void()> populate = std::exchange(this->populate, nullptr);
    DestroyRoots(*current);
    current->End();
    // The new scene is already current when `populate` runs, while the old one stays in memory
    // until the destroyed objects are freed.
    FreeAtFrameEnd(std::exchange(current, std::make_unique<Scene>(load->name)));
    if (populate) Guarded("the load of scene " + load->name, populate);
    load->progress = 1;
    load->done = true;
    loaded();
}

void SceneGraph::Relist(Component& component) {
    if (component.live && !component.started) {
        unstarted.emplace_back(&component);
        return;
    }
    updates.Set(component, component.live && component.updates);
    lateUpdates.Set(component, component.live && component.lateUpdates);
}

void SceneGraph::RunStarts() {
    // The list grows when an OnStart adds components.
    for (size_t i = 0; i < unstarted.size(); ++i) {
        Component* component = unstarted[i].Get();
        // A component can be listed more than once, or be gone or no longer live by now.
        if (!component || !component->live || component->started) continue;
        // Must be set before Relist, which would otherwise append the component to this list
        // again.
        component->started = true;
        Relist(*component);
        component->Notify(&Component::OnStart, "OnStart");
    }
    unstarted.clear();
}

void SceneGraph::Run(FrameList& list, void (Component::*callback)(), const char* name) {
    list.CloseGaps();
    // Components added during the run wait for the next one. Those removed during it leave a null
    // entry, which is skipped.
    const size_t count = list.entries.size();
    for (size_t i = 0; i < count; ++i) {
        if (Component* component = list.entries[i]) component->Notify(callback, name);
    }
}

// The slot holds the component's index, so removal needs no search. Removing B from {A, B, C}
// leaves {A, null, C}, and CloseGaps then makes it {A, C} and changes C's slot from 2 to 1.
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
    // A nested call works above this one's entries and cuts the vector back to where it began. If
    // this call holds entries 0 to 2, a nested one starts at 3 and leaves the size at 3.
    const size_t first = gathered.size();
    Gather(subtree, order);
    const size_t end = gathered.size();
    for (size_t i = first; i < end; ++i) (gathered[i]->*action)();
    gathered.resize(first);
}

void SceneGraph::Gather(Node& node, Order order) {
    const auto gatherOwn = [&] {
        for (const auto& component : node.components) gathered.push_back(component.get());
    };
    if (order == Order::TopDown) gatherOwn();
    for (const auto& child : node.children) Gather(*child, order);
    if (order == Order::LeavesFirst) gatherOwn();
}

}  // namespace engine
