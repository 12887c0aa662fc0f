#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Event.h"
#include "engine/scene/Node.h"

namespace engine {

/// A scene load under way. It can be read for as long as it is held.
struct SceneLoad {
    std::string name;
    float progress = 0;
    /// Also set when a later load has taken this one's place.
    bool done = false;
};

/// A set of root nodes. There are two: the current scene, which a load replaces, and the lasting one.
class Scene : public Tracked {
public:
    explicit Scene(std::string name) : name_(std::move(name)) {}

    /// Unnamed until the first load.
    static Scene& Current();
    /// The nodes that are kept across loads.
    static Scene& Lasting();

    /// Replaces the current scene over the next frames: its nodes are destroyed, then `populate` makes the new ones.
    /// A load that has not got that far is given up. LayoutTemplate::LoadAsScene loads a scene file.
    static std::shared_ptr<const SceneLoad> Load(std::string name, std::function<void()> populate);
    /// Fires when a load is done.
    static Event<>& Loaded();

    /// How many nodes and components are in memory, those destroyed in this frame included; for finding leaks.
    static int LiveNodeCount();
    static int LiveComponentCount();

    const std::string& Name() const { return name_; }
    OwnedRange<Node> Roots() const { return OwnedRange<Node>(roots_); }
    /// The first node of that name in either scene, roots before the rest; null when there is none.
    static Node* FindNode(std::string_view name, Inactive inactive = Inactive::Skip);
    /// The first T in either scene; null when there is none.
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

    std::string name_;
    std::vector<std::unique_ptr<Node>> roots_;
};

}  // namespace engine
