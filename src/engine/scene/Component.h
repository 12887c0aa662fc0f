#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "Zevrin.CoreModule/Lifetime.h"

namespace engine {

using namespace zevrin;

class Node;
class Routine;
class SceneGraph;
class TaskHandle;
template <class T>
class Declarer;

/// Gives the COMPONENT declaration (Declare.h) of a class access to its private fields and handlers.
#define DECLARED(Type) friend void DeclareMembers(::engine::Declarer<Type>)

/// A part of a node's behaviour or appearance, owned by the node. Created by Node::Add, a layout or a clone, never
/// directly.
///
/// Its callbacks: OnCreate; OnEnable and OnDisable whenever IsLive changes; OnStart once, before the first OnUpdate;
/// OnDestroy. An exception that leaves a callback is logged, and the frame continues.
class Component : public Tracked {
public:
    Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;
    ~Component() override;

    /// Null in the constructor. Stays valid until the end of the frame in which the component is destroyed.
    Node* GetNode() const { return node; }

    /// Sets the node's own active flag.
    void SetActive(bool active);

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool enabled);
    /// Whether the component is enabled, on a node that is active in the hierarchy.
    bool IsLive() const { return live; }
    /// Whether OnCreate has been called. False while a layout or a clone is being built, and in a template.
    bool IsCreated() const { return created; }

    bool IsListening() const override { return live || !listensOnlyWhileShown; }

    /// Removes this component from its node. References to it become empty at once. Its memory is freed when the frame
    /// ends.
    void DestroyComponent();

    /// Calls `action` once after `seconds` of game time, even on an inactive node, unless the component is destroyed
    /// (Tasks.h).
    TaskHandle After(float seconds, std::function<void()> action);
    /// Runs `routine` up to its first wait, and continues it in later frames. Cancels it when the node is deactivated
    /// or the component is destroyed (Routine.h).
    TaskHandle StartRoutine(Routine routine);
    void StopRoutines();

protected:
    /// After this call, a ListenerList skips the component while it is not live. The component must therefore refresh
    /// itself in OnEnable.
    void ListenOnlyWhileShown() { listensOnlyWhileShown = true; }

    /// Called when the component is added, even on an inactive node. In a layout or a clone, all declared fields are
    /// already set, the node has its parent, and the components of the nodes below have had their OnCreate.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    /// Called once after the component has become live, before its first OnUpdate.
    virtual void OnStart() {}
    virtual void OnDisable() {}
    /// Called after OnDisable, if OnCreate was called. The subtree is still complete, and references to it are still
    /// valid.
    virtual void OnDestroy() {}

    // These two can also be called on inactive nodes, and before OnCreate while a layout or a clone is being built.
    virtual void OnParentChanged() {}
    /// Called when a child was added, removed or moved among its siblings, or when a child's own active flag changed.
    virtual void OnChildrenChanged() {}

private:
    friend class Node;
    friend class SceneGraph;
    friend class Cloner;
    static constexpr int32_t kUnlisted = -1;

    // Called in every frame while the component is live. The default versions remove the component from the frame's
    // lists, so only overrides cost time. They are private so that no override calls them.
    virtual void OnUpdate();
    virtual void OnLateUpdate();

    void Create();
    void SyncLive();
    void FollowNode();
    void EndLife();
    void Notify(void (Component::*callback)(), const char* name);

    Node* node = nullptr;
    SceneGraph* graph = nullptr;
    std::unique_ptr<Component> (*make)() = nullptr;
    int32_t updateSlot = kUnlisted;
    int32_t lateUpdateSlot = kUnlisted;
    bool enabled = true;
    bool created = false;
    bool creating = false;
    bool live = false;
    bool started = false;
    bool lifeEnded = false;
    bool updates = true;
    bool lateUpdates = true;
    bool hasRoutines = false;
    bool listensOnlyWhileShown = false;
};

}  // namespace engine
