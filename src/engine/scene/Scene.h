#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Event.h"
#include "engine/scene/Node.h"

namespace engine {

/// The progress of a scene load.
struct SceneLoad {
    std::string name;
    float progress = 0;
    /// Whether the load has finished, or a later load has replaced it.
    bool done = false;
};

/// A set of root nodes. There are two scenes: the current one, which a load replaces, and the lasting one, which stays.
class Scene : public Tracked {
public:
    explicit Scene(std::string name) : name(std::move(name)) {}

    /// The scene that a load replaces. Its name is empty before the first load.
    static Scene& Current();
    /// Contains the nodes that stay when another scene is loaded.
    static Scene& Lasting();

    /// Replaces the current scene within the next frames: destroys its nodes, and then calls `populate` to create the
    /// new ones. Cancels an earlier load that has not yet done this. LayoutTemplate::LoadAsScene loads a scene file.
    static std::shared_ptr<const SceneLoad> Load(std::string name, std::function<void()> populate);
    /// Fires when a load has finished.
    static Event<>& Loaded();

    /// The number of nodes and components in memory, including those destroyed in this frame. For finding leaks.
    static int LiveNodeCount();
    static int LiveComponentCount();

    const std::string& Name() const { return name; }
    OwnedRange<Node> Roots() const { return OwnedRange<Node>(roots); }
    /// Returns the first node with that name in either scene, or null when there is none. Searches the roots before
    /// their descendants.
    static Node* FindNode(std::string_view name, Inactive inactive = Inactive::Skip);
    /// Returns the first T in either scene, or null when there is none.
    template <class T>
    static T* FindComponent(Inactive inactive = Inactive::Skip) {
        for (const Scene* scene : {&Current(), &Lasting()}) {
            for (Node* root : scene->Roots()) {
                if (inactive == Inactive::Skip && !root->IsActiveInHierarchy()) continue;
                if (T* found = root->FindInChildren<T>(inactive)) return found;
            }
        }
        return nullptr;
    }

private:
    friend class Node;
    friend class SceneGraph;

    void End() { Expire(); }

    std::string name;
    std::vector<std::unique_ptr<Node>> roots;
};

}  // namespace engine
