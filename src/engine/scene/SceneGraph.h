#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Scene.h"

namespace engine {

/// The data behind Node, Component and Scene: the two scenes, the components to start and update, and the destroyed
/// objects to free. Only for use in this folder.
class SceneGraph : public Singleton<SceneGraph> {
public:
    SceneGraph();

    Scene& Current() { return *current; }
    Scene& Lasting() { return lasting; }
    Event<>& Loaded() { return loaded; }
    std::shared_ptr<const SceneLoad> BeginLoad(std::string name, std::function<void()> populate);

    void AdvanceLoad();
    void RunStarts();
    void RunUpdates() { Run(updates, &Component::OnUpdate, "OnUpdate"); }
    void RunLateUpdates() { Run(lateUpdates, &Component::OnLateUpdate, "OnLateUpdate"); }
    void FreeDestroyed();
    bool IsShuttingDown() const { return shuttingDown; }

    /// Adds a component to the frame's lists, or removes it, according to its state.
    void Relist(Component& component);
    void FreeAtFrameEnd(std::unique_ptr<Tracked> destroyed) { this->destroyed.push_back(std::move(destroyed)); }

    enum class Order { TopDown, LeavesFirst };
    /// Calls `action` on the components that are in the subtree when this begins, even if the calls change the tree.
    void ForEachComponent(Node& subtree, Order order, void (Component::*action)());

    int liveNodes = 0;
    int liveComponents = 0;

private:
    /// Components in the order in which they were added. Removing one leaves a gap, which is closed before the next
    /// run.
    struct FrameList {
        int32_t Component::*slot;
        std::vector<Component*> entries{};
        bool hasGaps = false;

        void Set(Component& component, bool listed);
        void CloseGaps();
    };

    static void Run(FrameList& list, void (Component::*callback)(), const char* name);
    static void DestroyRoots(Scene& scene);
    void Gather(Node& node, Order order);
    void ShutDown();

    std::unique_ptr<Scene> current = std::make_unique<Scene>("");
    Scene lasting{"Lasting"};
    std::vector<std::unique_ptr<Tracked>> destroyed;

    std::vector<Ref<Component>> unstarted;
    FrameList updates{&Component::updateSlot};
    FrameList lateUpdates{&Component::lateUpdateSlot};
    /// Nested calls of ForEachComponent use this as a stack.
    std::vector<Component*> gathered;

    std::shared_ptr<SceneLoad> load;
    std::function<void()> populate;
    Event<> loaded;
    bool shuttingDown = false;
};

}  // namespace engine
