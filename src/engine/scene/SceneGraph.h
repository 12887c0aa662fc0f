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

    Scene& Current() { return *current_; }
    Scene& Lasting() { return lasting_; }
    Event<>& Loaded() { return loaded_; }
    std::shared_ptr<const SceneLoad> BeginLoad(std::string name, std::function<void()> populate);

    void AdvanceLoad();
    void RunStarts();
    void RunUpdates() { Run(updates_, &Component::OnUpdate, "OnUpdate"); }
    void RunLateUpdates() { Run(lateUpdates_, &Component::OnLateUpdate, "OnLateUpdate"); }
    void FreeDestroyed();
    bool IsShuttingDown() const { return shuttingDown_; }

    /// Adds a component to the frame's lists, or removes it, according to its state.
    void Relist(Component& component);
    void FreeAtFrameEnd(std::unique_ptr<Tracked> destroyed) { destroyed_.push_back(std::move(destroyed)); }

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

    std::unique_ptr<Scene> current_ = std::make_unique<Scene>("");
    Scene lasting_{"Lasting"};
    std::vector<std::unique_ptr<Tracked>> destroyed_;

    std::vector<Ref<Component>> unstarted_;
    FrameList updates_{&Component::updateSlot_};
    FrameList lateUpdates_{&Component::lateUpdateSlot_};
    /// Nested calls of ForEachComponent use this as a stack.
    std::vector<Component*> gathered_;

    std::shared_ptr<SceneLoad> load_;
    std::function<void()> populate_;
    Event<> loaded_;
    bool shuttingDown_ = false;
};

}  // namespace engine
