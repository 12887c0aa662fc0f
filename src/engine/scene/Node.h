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

/// A range over a node's children or components that stays safe when the loop's body adds, moves or destroys some.
/// It takes no more steps than there were items at the start.
template <class T>
class OwnedRange {
    using Items = std::vector<std::unique_ptr<T>>;

public:
    class Iterator {
    public:
        explicit Iterator(const Items& items) : items_(items), stepsLeft_(items.size()) { Arrive(0); }
        T* operator*() const { return current_; }
        bool operator!=(std::nullptr_t) const { return current_ != nullptr; }
        void operator++() {
            --stepsLeft_;
            Arrive(At(index_) == current_ ? index_ + 1 : IndexAfterChange());
        }

    private:
        T* At(size_t index) const { return index < items_.size() ? items_[index].get() : nullptr; }
        void Arrive(size_t index) {
            index_ = index;
            current_ = stepsLeft_ > 0 ? At(index) : nullptr;
            next_ = At(index + 1);
        }
        size_t IndexAfterChange() const {
            if (!next_) return items_.size();
            size_t fallback = index_;
            for (size_t i = 0; i < items_.size(); ++i) {
                if (At(i) == next_) return i;
                if (At(i) == current_) fallback = i + 1;
            }
            return fallback;
        }

        const Items& items_;
        size_t stepsLeft_;
        size_t index_ = 0;
        T* current_ = nullptr;
        T* next_ = nullptr;
    };

    explicit OwnedRange(const Items& items) : items_(items) {}
    Iterator begin() const { return Iterator(items_); }
    std::nullptr_t end() const { return nullptr; }

private:
    const Items& items_;
};

/// Whether a search also looks at nodes that are not active in the hierarchy.
enum class Inactive { Skip, Include };
/// Which placement survives a change of parent.
enum class Keep { Local, World };

/// A named place in the scene tree: a transform, components and children. Its parent (or its scene) owns it.
///
/// A raw pointer to a node or a component is good until the end of the frame; anything kept longer is a Ref.
class Node final : public Tracked {
public:
    /// The last child of `parent`, or the last root of the current scene.
    static Node* Create(std::string name, Node* parent = nullptr);
    /// A copy of this subtree as the last child of `parent` (or a root), with the same name and local placement.
    /// Components keep their declared fields (Declare.h); references into the subtree point into the copy.
    Node* Clone(Node* parent = nullptr) const;

    /// Disables and destroys the subtree and takes it out of the tree at once. Safe anywhere, and safe to repeat.
    void Destroy();
    void DestroyChildren();
    /// True from the moment that Destroy begins.
    bool IsDestroyed() const { return destroyed_; }

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    /// The names from the root down, joined by slashes; for messages.
    std::string Path() const;
    /// A number of Layers.h.
    int Layer() const { return layer_; }
    void SetLayer(int layer) { layer_ = layer; }

    // Activity

    /// The node's own flag.
    bool IsActive() const { return active_; }
    /// This node and all its ancestors are active.
    bool IsActiveInHierarchy() const { return activeInHierarchy_; }
    void SetActive(bool active);

    /// A node that is being filled in, or a template. It and its subtree never count as active in the hierarchy, and
    /// their components get no OnCreate. A clone of it is an ordinary node.
    static Node* CreateDormant(std::string name, Node* parent = nullptr);
    /// Brings a dormant subtree to life: OnCreate from the leaves up, then OnEnable from the top down.
    void Wake();
    /// Destroys this dormant node after making its children roots of the current scene and waking them in turn.
    void WakeChildrenAsRoots();
    bool IsDormant() const;
    /// Makes a dormant node inactive, so that it takes up no room among its siblings, and its clones active.
    void MakeTemplate();

    // Tree

    Node* Parent() const { return parent_; }
    Node* Root();
    /// Becomes the last child of `parent`, or with null a root of the current scene; nothing when that is its parent
    /// already. A destroyed parent destroys the node. Throws when `parent` lies within this subtree.
    void SetParent(Node* parent, Keep keep = Keep::Local);
    /// True for the node itself too.
    bool IsWithin(const Node* ancestor) const;
    /// Makes this a root that scene loads leave alone.
    void KeepAcrossScenes();

    int ChildCount() const { return int(children_.size()); }
    /// Throws for an index out of range.
    Node* Child(int index) const;
    OwnedRange<Node> Children() const { return OwnedRange<Node>(children_); }
    /// Changes when, anywhere in this subtree, a component is added or a child is added, removed, moved or switched on
    /// or off. Until then a search of the subtree need not be repeated.
    uint32_t SubtreeVersion() const { return subtreeVersion_; }
    int SiblingIndex() const;
    /// The index is clamped.
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }

    /// The child at a slash-separated path, active or not; null when there is none.
    Node* Find(std::string_view path) const;
    /// The first node of that name beneath this one, depth first.
    Node* FindDescendant(std::string_view name, Inactive inactive = Inactive::Include) const;

    // Components. T may be any base of a component, also an interface that is not one itself.

    /// Adds a component and, unless the node is dormant, runs its OnCreate and OnEnable.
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
    OwnedRange<Component> Components() const { return OwnedRange<Component>(components_); }

    /// The first T on this node or beneath it, depth first. Skipping goes by the own flags of the nodes beneath, so the
    /// search also works inside a window that is closed.
    template <class T>
    T* FindInChildren(Inactive inactive = Inactive::Skip) const {
        return static_cast<T*>(SearchDown(&Cast<T>, inactive, nullptr, nullptr));
    }
    /// Replaces `result` with every T on this node or beneath it, depth first.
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
    /// The nearest T on this node or above it.
    template <class T>
    T* FindInParents(Inactive inactive = Inactive::Include) const {
        return static_cast<T*>(SearchUp(&Cast<T>, inactive));
    }

    // Transform. Nothing here allocates. What follows from the ancestors is worked out on demand and kept.

    const Vec3& LocalPosition() const { return localPosition_; }
    const Quat& LocalRotation() const { return localRotation_; }
    const Vec3& LocalScale() const { return localScale_; }
    void SetLocalPosition(const Vec3& position);
    void SetLocalRotation(const Quat& rotation);
    void SetLocalScale(const Vec3& scale);
    void SetLocalScale(float scale) { SetLocalScale(Vec3(scale)); }

    Vec3 Position() const {
        if (worldDirty_) UpdateWorldMatrix();
        Vec3 position = place_;
        for (const Node* anchor = anchor_; anchor; anchor = anchor->anchor_) position += anchor->place_;
        return position;
    }
    Quat Rotation() const;
    /// The product of the local scales from the root down.
    Vec3 WorldScale() const;
    void SetPosition(const Vec3& position);
    void SetRotation(const Quat& rotation);

    /// From this node's space to the world.
    Mat4 WorldMatrix() const {
        const Vec4 position(Position(), 1);
        return {Vec4(worldAxes_[0], 0), Vec4(worldAxes_[1], 0), Vec4(worldAxes_[2], 0), position};
    }
    /// Changes whenever the node may have been turned or scaled in the world, and hardly ever as it moves.
    uint32_t TurnVersion() const {
        if (worldDirty_) UpdateWorldMatrix();
        return turnVersion_;
    }
    Vec3 ToWorld(const Vec3& localPoint) const;
    /// An axis that is scaled to nothing gives 0.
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

    // A place in the world is kept as the way from the anchor, the nearest ancestor that moves: a move changes nothing
    // beneath. What a frame reads of thousands of nodes comes first and, with the base class, fills 128 bytes.
    mutable bool worldDirty_ = true;
    mutable bool isAnchor_ = false;
    mutable uint32_t turnVersion_ = 0;
    mutable Vec3 place_{0.0f};
    Vec3 localPosition_{0.0f};
    mutable const Node* anchor_ = nullptr;
    Node* parent_ = nullptr;

    mutable glm::mat3 worldAxes_{1.0f};
    int layer_ = 0;
    Quat localRotation_ = kNoRotation;
    // The children that are up to date form a list, so that a turn never visits the others.
    mutable const Node* firstClean_ = nullptr;

    mutable const Node* nextClean_ = nullptr;
    mutable const Node** cleanLink_ = nullptr;  // the pointer of that list that leads here
    Vec3 localScale_{1.0f};
    bool active_ = true;
    bool activeInHierarchy_ = false;
    bool dormant_ = false;
    bool template_ = false;
    bool destroyed_ = false;

    uint32_t subtreeVersion_ = 0;
    SceneGraph& graph_;
    Scene* scene_ = nullptr;  // set on roots only
    Siblings children_;
    std::vector<std::unique_ptr<Component>> components_;
    std::string name_;
};

}  // namespace engine
