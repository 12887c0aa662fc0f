#pragma once

#include <cstdint>
#include <glm/mat3x3.hpp>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "engine/scene/Component.h"
#include "engine/scene/Math.h"

namespace engine {

class Scene;

/// A range over a node's children or components. The loop's body may add, move or destroy items. The loop takes at most
/// as many steps as there were items at the start.
template <class T>
class OwnedRange {
    using Items = std::vector<std::unique_ptr<T>>;

public:
    class Iterator {
    public:
        explicit Iterator(const Items& items) : items(items), stepsLeft(items.size()) { Arrive(0); }
        T* operator*() const { return current; }
        bool operator!=(std::nullptr_t) const { return current != nullptr; }
        void operator++() {
            --stepsLeft;
            Arrive(At(index) == current ? index + 1 : IndexAfterChange());
        }

    private:
        T* At(size_t index) const { return index < items.size() ? items[index].get() : nullptr; }
        void Arrive(size_t index) {
            this->index = index;
            current = stepsLeft > 0 ? At(index) : nullptr;
            next = At(index + 1);
        }
        size_t IndexAfterChange() const {
            if (!next) return items.size();
            size_t fallback = index;
            for (size_t i = 0; i < items.size(); ++i) {
                if (At(i) == next) return i;
                if (At(i) == current) fallback = i + 1;
            }
            return fallback;
        }

        const Items& items;
        size_t stepsLeft;
        size_t index = 0;
        T* current = nullptr;
        T* next = nullptr;
    };

    explicit OwnedRange(const Items& items) : items(items) {}
    Iterator begin() const { return Iterator(items); }
    std::nullptr_t end() const { return nullptr; }

private:
    const Items& items;
};

/// Whether a search includes inactive nodes.
enum class Inactive { Skip, Include };
/// Which transform stays the same when the parent changes.
enum class Keep { Local, World };

/// An object in the scene tree, with a name, a transform, components and child nodes. Its parent or its scene owns it.
///
/// A raw pointer to a node or a component is valid until the end of the frame. Use a Ref when you need it for longer.
class Node final : public Tracked {
public:
    /// Creates a node as the last child of `parent`, or as the last root of the current scene.
    static Node* Create(std::string name, Node* parent = nullptr);
    /// Copies this subtree as the last child of `parent` (or as a root), with the same name and local transform. Copies
    /// the declared fields of the components (Declare.h). References into the subtree point into the copy.
    Node* Clone(Node* parent = nullptr) const;

    /// Disables and destroys the subtree, and removes it from the tree at once. May be called at any time, and more
    /// than once.
    void Destroy();
    void DestroyChildren();
    /// True as soon as Destroy begins.
    bool IsDestroyed() const { return destroyed; }

    const std::string& Name() const { return name; }
    void SetName(std::string name) { this->name = std::move(name); }
    /// The names from the root to this node, joined by slashes. For messages.
    std::string Path() const;
    /// One of the layers in Layers.h.
    int Layer() const { return layer; }
    void SetLayer(int layer) { this->layer = layer; }

    // Activity

    /// The node's own flag, whether or not its ancestors are active.
    bool IsActive() const { return active; }
    /// Whether this node and all its ancestors are active, and none of them is dormant.
    bool IsActiveInHierarchy() const { return activeInHierarchy; }
    void SetActive(bool active);

    /// Creates a dormant node, for a template or for a node that is still being built. Until Wake, it and its subtree
    /// are inactive and their components get no OnCreate. A clone of it is an ordinary node.
    static Node* CreateDormant(std::string name, Node* parent = nullptr);
    /// Makes a dormant subtree ordinary: calls OnCreate from the leaves up, then OnEnable from the top down.
    void Wake();
    /// Turns the children of this dormant node into roots of the current scene, destroys this node, and wakes the
    /// children, except templates.
    void WakeChildrenAsRoots();
    bool IsDormant() const;
    /// Makes this node a template. It is inactive, so that it takes no space among its siblings, but its clones are
    /// active.
    void MakeTemplate();

    // Tree

    Node* Parent() const { return parent; }
    Node* Root();
    /// Makes this node the last child of `parent` or, with null, a root of the current scene. Does nothing if that is
    /// already its parent. Destroys this node if `parent` has been destroyed. Throws when `parent` is inside this
    /// subtree.
    void SetParent(Node* parent, Keep keep = Keep::Local);
    /// Also true for the node itself.
    bool IsWithin(const Node* ancestor) const;
    /// Makes this node a root that stays when another scene is loaded.
    void KeepAcrossScenes();

    int ChildCount() const { return int(children.size()); }
    /// Throws when the index is out of range.
    Node* Child(int index) const;
    OwnedRange<Node> Children() const { return OwnedRange<Node>(children); }
    /// Changes whenever, anywhere in this subtree, a component is added or removed, or a child is added, removed,
    /// moved, activated or deactivated. While it stays the same, the result of a search for components in the subtree
    /// stays valid.
    uint32_t SubtreeVersion() const { return subtreeVersion; }
    int SiblingIndex() const;
    /// Clamps the index.
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }

    /// Returns the child at a slash-separated path, active or not, or null when there is none.
    Node* Find(std::string_view path) const;
    /// Returns the first descendant with that name, depth first.
    Node* FindDescendant(std::string_view name, Inactive inactive = Inactive::Include) const;

    // Components. In a search, T may be any base class of a component, even an interface that is no Component itself.

    /// Adds a component. Unless the node is dormant or destroyed, runs its OnCreate and, on an active node, its
    /// OnEnable.
    template <class T>
    T* Add() {
        return static_cast<T*>(Add(&Make<T>));
    }
    Component* Add(std::unique_ptr<Component> (*make)());
    template <class T>
    T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    /// The first T on this node, or null.
    template <class T>
    T* Get() const {
        return static_cast<T*>(Search(&Cast<T>));
    }
    /// Like Get, but throws when there is none.
    template <class T>
    T* Require() const {
        T* found = Get<T>();
        if (!found) ThrowMissing(typeid(T));
        return found;
    }
    OwnedRange<Component> Components() const { return OwnedRange<Component>(components); }

    /// Returns the first T on this node or below it, depth first. Inactive::Skip skips each descendant for which
    /// IsActive is false, with its subtree. This node itself is always searched, so the search also works in a closed
    /// window.
    template <class T>
    T* FindInChildren(Inactive inactive = Inactive::Skip) const {
        return static_cast<T*>(SearchDown(&Cast<T>, inactive, nullptr, nullptr));
    }
    /// Replaces the content of `result` with every T on this node or below it, depth first. `inactive` has the same
    /// meaning as in FindInChildren.
    template <class T>
    void CollectInChildren(std::vector<T*>& result, Inactive inactive = Inactive::Skip) const {
        result.clear();
        SearchDown(&Cast<T>, inactive, &result, [](void* list, void* found) {
            static_cast<std::vector<T*>*>(list)->push_back(static_cast<T*>(found));
        });
    }
    template <class T>
    std::vector<T*> AllInChildren(Inactive inactive = Inactive::Skip) const {
        std::vector<T*> result;
        CollectInChildren(result, inactive);
        return result;
    }
    /// Returns the nearest T on this node or its ancestors.
    template <class T>
    T* FindInParents(Inactive inactive = Inactive::Include) const {
        return static_cast<T*>(SearchUp(&Cast<T>, inactive));
    }

    // Transform. These functions allocate no memory. The world matrix is computed on demand and cached.

    const Vec3& LocalPosition() const { return localPosition; }
    const Quat& LocalRotation() const { return localRotation; }
    const Vec3& LocalScale() const { return localScale; }
    void SetLocalPosition(const Vec3& position);
    void SetLocalRotation(const Quat& rotation);
    void SetLocalScale(const Vec3& scale);
    void SetLocalScale(float scale) { SetLocalScale(Vec3(scale)); }

    Vec3 Position() const {
        if (worldDirty) UpdateWorldMatrix();
        Vec3 position = place;
        for (const Node* anchor = this->anchor; anchor; anchor = anchor->anchor) position += anchor->place;
        return position;
    }
    Quat Rotation() const;
    /// The product of the local scales from the root down.
    Vec3 WorldScale() const;
    void SetPosition(const Vec3& position);
    void SetRotation(const Quat& rotation);

    /// Converts from this node's space to the world.
    Mat4 WorldMatrix() const {
        const Vec4 position(Position(), 1);
        return {Vec4(worldAxes[0], 0), Vec4(worldAxes[1], 0), Vec4(worldAxes[2], 0), position};
    }
    /// Changes whenever the node's rotation or scale in the world may have changed, but rarely when the node only
    /// moves.
    uint32_t TurnVersion() const {
        if (worldDirty) UpdateWorldMatrix();
        return turnVersion;
    }
    Vec3 ToWorld(const Vec3& localPoint) const;
    /// The coordinate on an axis with scale 0 becomes 0.
    Vec3 ToLocal(const Vec3& worldPoint) const;

    ~Node() override;

private:
    friend class Cloner;
    friend class Component;
    friend class SceneGraph;
    using Caster = void* (*)(Component*);
    using Siblings = std::vector<std::unique_ptr<Node>>;

    template <class T>
    static std::unique_ptr<Component> Make() {
        return std::unique_ptr<Component>(new T());
    }
    template <class T>
    static void* Cast(Component* component) {
        return dynamic_cast<std::remove_const_t<T>*>(component);
    }

    Node(std::string name, SceneGraph& graph);
    static Node* Spawn(std::string name, Node* parent, bool dormant);
    Siblings& GetSiblings() const;
    std::unique_ptr<Node> Detach();
    void Move(Node* parent, Scene* scene, Keep keep);
    void NotifyChildrenChanged();
    void MarkSubtreeChanged();
    void RefreshActivity();
    void UpdateActivityFlags();
    void MarkDestroyed();
    void ExpireSubtree();

    void* Search(Caster cast) const;
    void* SearchUp(Caster cast, Inactive inactive) const;
    void* SearchDown(Caster cast, Inactive inactive, void* list, void (*append)(void* list, void* found)) const;
    [[noreturn]] void ThrowMissing(const std::type_info& type) const;

    void ExpressIn(const Node* parent);
    void MarkWorldDirty() const;
    void MarkChildrenDirty() const;
    void UpdateWorldMatrix() const;
    void FindPlace() const;
    void LeaveCleanSiblings() const;

    // `place` is the position relative to `anchor`, the nearest ancestor that moves on its own. When the anchor
    // moves, the nodes below it therefore need no update. The fields that are read for thousands of nodes in each frame
    // come first, so that they share few cache lines.
    mutable bool worldDirty = true;
    mutable bool isAnchor = false;
    mutable uint32_t turnVersion = 0;
    mutable Vec3 place{0.0f};
    Vec3 localPosition{0.0f};
    mutable const Node* anchor = nullptr;
    Node* parent = nullptr;

    mutable glm::mat3 worldAxes{1.0f};
    int layer = 0;
    Quat localRotation = kNoRotation;
    // The children whose world values are up to date form a linked list, so that a rotation of this node visits only
    // them.
    mutable const Node* firstClean = nullptr;

    mutable const Node* nextClean = nullptr;
    mutable const Node** cleanLink = nullptr;  // the pointer in this linked list that points to this node
    Vec3 localScale{1.0f};
    bool active = true;
    bool activeInHierarchy = false;
    bool dormant = false;
    bool isTemplate = false;
    bool destroyed = false;

    uint32_t subtreeVersion = 0;
    SceneGraph& graph;
    Scene* scene = nullptr;  // set only for roots
    Siblings children;
    std::vector<std::unique_ptr<Component>> components;
    std::string name;
};

}  // namespace engine
