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

/// In a class with private fields or handlers: lets its COMPONENT declaration (Declare.h) name them.
#define DECLARED(Type) friend void DeclareMembers(::engine::Declarer<Type>)

/// Behaviour or looks attached to a node, which owns it. Made by Node::Add, a layout or a clone; never directly.
///
/// Life: OnCreate; OnEnable and OnDisable whenever IsLive changes; OnStart once, before its first OnUpdate; OnDestroy.
/// An exception that leaves any of these is logged and goes no further.
class Component : public Tracked {
public:
    Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;
    ~Component() override;

    /// Null in the constructor. Still usable in the frame in which the component is destroyed.
    Node* GetNode() const { return node_; }

    /// Sets the node's own active flag.
    void SetActive(bool active);

    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    /// Enabled, on a node that is active in the hierarchy.
    bool IsLive() const { return live_; }
    /// False only while a layout or a clone is being filled in, and for good in a template.
    bool IsCreated() const { return created_; }

    bool IsListening() const override { return live_ || !listensOnlyWhileShown_; }

    /// Removes this component from its node. References to it read as empty at once; it is freed when the frame ends.
    void DestroyComponent();

    /// Calls `action` once after `seconds` of game time, active or not, unless the component is destroyed (Tasks.h).
    TaskHandle After(float seconds, std::function<void()> action);
    /// Runs `routine` up to its first wait. It is dropped when the node is deactivated or destroyed (Routine.h).
    TaskHandle StartRoutine(Routine routine);
    void StopRoutines();

protected:
    /// From now on it hears the lists that it has joined only while it is live, so it must redraw when it is shown.
    void ListenOnlyWhileShown() { listensOnlyWhileShown_ = true; }

    /// Runs as the component is added, also on an inactive node. In a layout or a clone every declared field has been
    /// set by then, the node has its parent, and the components of the nodes beneath have had their OnCreate.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    /// Before the updates of the first frame that finds the component live.
    virtual void OnStart() {}
    virtual void OnDisable() {}
    /// After OnDisable, for a component that had its OnCreate. The subtree is still whole and references still hold.
    virtual void OnDestroy() {}

    // These two also run on inactive nodes, and before OnCreate while a layout or a clone is being filled in.
    virtual void OnParentChanged() {}
    /// A child was added, removed or moved among its siblings, or its own active flag changed.
    virtual void OnChildrenChanged() {}

private:
    friend class Node;
    friend class SceneGraph;
    friend class Cloner;
    static constexpr int32_t kUnlisted = -1;

    // Every frame while live. The defaults take the component off the frame's lists, so only an override costs
    // anything; they are private so that no override calls them.
    virtual void OnUpdate();
    virtual void OnLateUpdate();

    void Create();
    void SyncLive();
    void FollowNode();
    void Retire();
    void Notify(void (Component::*callback)(), const char* name);

    Node* node_ = nullptr;
    SceneGraph* graph_ = nullptr;
    std::unique_ptr<Component> (*make_)() = nullptr;
    int32_t updateSlot_ = kUnlisted;
    int32_t lateUpdateSlot_ = kUnlisted;
    bool enabled_ = true;
    bool created_ = false;
    bool creating_ = false;
    bool live_ = false;
    bool started_ = false;
    bool retired_ = false;
    bool updates_ = true;
    bool lateUpdates_ = true;
    bool hasRoutines_ = false;
    bool listensOnlyWhileShown_ = false;
};

}  // namespace engine
