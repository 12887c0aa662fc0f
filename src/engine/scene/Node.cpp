/*
 * Manages the life of nodes and their place in the tree. A parent's child list or a scene's root
 * list owns each node in the tree, and Detach and GetSiblings carry that ownership through moves,
 * reordering and destruction. Changes first bring the tree and the activity flags up to date and
 * then run component callbacks, because a callback may change the tree again. Changes below a node
 * also raise the subtree version of it and its ancestors, which tells cached searches that they
 * are stale.
 */
#include "engine/scene/Node.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/SceneGraph.h"

namespace engine {

Node::Node(std::string name, SceneGraph& graph) : graph(graph), name(std::move(name)) {
    ++this->graph.liveNodes;
}

Node::~Node() {
    // Component destructors run here, while the node's name and other fields still exist.
    components.clear();
    --graph.liveNodes;
}

Node* Node::Create(std::string name, Node* parent) {
    return Spawn(std::move(name), parent, false);
}

Node* Node::CreateDormant(std::string name, Node* parent) {
    return Spawn(std::move(name), parent, true);
}

Node* Node::Spawn(std::string name, Node* parent, bool dormant) {
    SceneGraph& graph = parent ? parent->graph : SceneGraph::Instance();
    Node* node = new Node(std::move(name), graph);
    node->dormant = dormant;
    node->parent = parent;
    node->scene = parent ? nullptr : &graph.Current();
    // The sibling list takes ownership here. GetSiblings reads `parent` and `scene`, so both must
    // be set before this line.
    node->GetSiblings().emplace_back(node);
    node->UpdateActivityFlags();
    if (parent && parent->destroyed) {
        // The new node is destroyed from the start, but usable until the frame ends, like its parent.
        node->destroyed = true;
        node->Expire();
    } else if (parent) {
        parent->NotifyChildrenChanged();
    }
    return node;
}

Component* Node::Add(std::unique_ptr<Component> (*make)()) {
    Component* component = components.emplace_back(make()).get();
    component->node = this;
    component->graph = &graph;
    component->make = make;
    // Raise the version before any callback, so that a search made in OnCreate does not reuse a
    // result without this component.
    MarkSubtreeChanged();
    ++graph.liveComponents;
    if (destroyed) {
        component->EndLife();
        component->Expire();
    } else {
        component->Create();
        component->SyncLive();
    }
    return component;
}

void Node::Destroy() {
    if (destroyed) return;
    // Marking the whole subtree first makes a nested Destroy on any of its nodes return at once.
    MarkDestroyed();
    // Remove the node from the tree before any callback runs. Otherwise a callback could find it there, or destroy it
    // again with an ancestor. It keeps its parent pointer until the callbacks have run.
    graph.FreeAtFrameEnd(Detach());
    graph.ForEachComponent(*this, SceneGraph::Order::TopDown, &Component::FollowNode);
    graph.ForEachComponent(*this, SceneGraph::Order::TopDown, &Component::EndLife);
    ExpireSubtree();
    LeaveCleanSiblings();
    scene = nullptr;
    // The parent hears of the change only after this node has let go of it. A parent that is
    // itself destroyed ignores the call.
    if (Node* parent = std::exchange(this->parent, nullptr)) parent->NotifyChildrenChanged();
}

void Node::DestroyChildren() {
    while (!destroyed && !children.empty()) children.back()->Destroy();
}

void Node::MarkDestroyed() {
    destroyed = true;
    activeInHierarchy = false;
    for (const auto& child : children) child->MarkDestroyed();
}

void Node::ExpireSubtree() {
    Expire();
    for (const auto& component : components) component->Expire();
    for (const auto& child : children) child->ExpireSubtree();
}

std::string Node::Path() const {
    return parent ? parent->Path() + "/" + name : name;
}

void Node::SetActive(bool active) {
    if (this->active == active) return;
    this->active = active;
    RefreshActivity();
    // The parent is told even if the node stays inactive in the hierarchy, because searches with
    // Inactive::Skip test the node's own flag.
    if (parent) parent->NotifyChildrenChanged();
}

void Node::Wake() {
    if (!std::exchange(dormant, false)) return;
    UpdateActivityFlags();
    graph.ForEachComponent(*this, SceneGraph::Order::LeavesFirst, &Component::Create);
    graph.ForEachComponent(*this, SceneGraph::Order::TopDown, &Component::SyncLive);
    if (parent) parent->NotifyChildrenChanged();
}

void Node::WakeChildrenAsRoots() {
    // Make all children roots before the first one wakes, so that an OnCreate can find the others.
    std::vector<Node*> roots;
    for (Node* child : Children()) {
        // The dormant mark keeps the child inactive while it moves. A child that was dormant
        // already, such as a template, is not listed and so stays asleep.
        if (!std::exchange(child->dormant, true)) roots.push_back(child);
        child->SetParent(nullptr);
    }
    Destroy();
    for (Node* root : roots) root->Wake();
}

void Node::MakeTemplate() {
    // Being dormant as well as inactive keeps the components from waking. Cloner sets the active
    // flag again on a copy made from a template.
    isTemplate = dormant = true;
    SetActive(false);
}

bool Node::IsDormant() const {
    for (const Node* node = this; node; node = node->parent) {
        if (node->dormant) return true;
    }
    return false;
}

void Node::RefreshActivity() {
    const bool was = activeInHierarchy;
    // Update all flags first, so that each callback sees the new state of the whole subtree.
    UpdateActivityFlags();
    // If this node's state is unchanged, so is that of its descendants, and no callback is due.
    if (was != activeInHierarchy) graph.ForEachComponent(*this, SceneGraph::Order::TopDown, &Component::FollowNode);
}

// Relies on the parent's flag being current, and so works from the top down. It stops where the
// flag does not change, because the children depend on nothing else above them.
void Node::UpdateActivityFlags() {
    const bool active = this->active && !dormant && !destroyed && (!parent || parent->activeInHierarchy);
    if (active == activeInHierarchy) return;
    activeInHierarchy = active;
    for (const auto& child : children) child->UpdateActivityFlags();
}

Node* Node::Root() {
    return parent ? parent->Root() : this;
}

bool Node::IsWithin(const Node* ancestor) const {
    return this == ancestor || (parent && parent->IsWithin(ancestor));
}

void Node::SetParent(Node* parent, Keep keep) {
    if (destroyed || parent == this->parent) return;
    // A node placed under its own descendant would form a cycle cut off from every root.
    if (parent && parent->IsWithin(this)) {
        throw ArgumentError(Format("{0} cannot become a child of {1}", Path(), parent->Path()));
    }
    if (parent && parent->destroyed) return Destroy();
    Move(parent, parent ? nullptr : &graph.Current(), keep);
}

void Node::KeepAcrossScenes() {
    // `scene` is null for a node with a parent, so the test also lets a child through and turns it
    // into a root.
    if (!destroyed && scene != &graph.Lasting()) Move(nullptr, &graph.Lasting(), Keep::World);
}

void Node::Move(Node* parent, Scene* scene, Keep keep) {
    // Dormancy can come from an ancestor, so read it before the parent changes.
    const bool wasDormant = IsDormant();
    if (keep == Keep::World) ExpressIn(parent);
    std::unique_ptr<Node> self = Detach();
    // Detach needs the old parent and scene to find the list. Only then may the two fields change,
    // so that GetSiblings returns the new list.
    Node* const oldParent = std::exchange(this->parent, parent);
    this->scene = scene;
    GetSiblings().push_back(std::move(self));
    MarkWorldDirty();

    for (Component* component : Components()) component->Notify(&Component::OnParentChanged, "OnParentChanged");
    // Components that sat below a dormant ancestor have not had their OnCreate. It is due before
    // RefreshActivity can enable them, leaves first as in Wake.
    if (wasDormant) graph.ForEachComponent(*this, SceneGraph::Order::LeavesFirst, &Component::Create);
    RefreshActivity();
    if (oldParent) oldParent->NotifyChildrenChanged();
    if (parent) parent->NotifyChildrenChanged();
}

Node::Siblings& Node::GetSiblings() const {
    return parent ? parent->children : scene->roots;
}

// Leaves `parent` and `scene` as they were. The result is the node's only owner, so dropping it
// deletes the node.
std::unique_ptr<Node> Node::Detach() {
    Siblings& siblings = GetSiblings();
    const auto place = siblings.begin() + SiblingIndex();
    std::unique_ptr<Node> self = std::move(*place);
    siblings.erase(place);
    return self;
}

void Node::MarkSubtreeChanged() {
    for (Node* node = this; node; node = node->parent) ++node->subtreeVersion;
}

void Node::NotifyChildrenChanged() {
    if (destroyed) return;
    MarkSubtreeChanged();
    for (Component* component : Components()) component->Notify(&Component::OnChildrenChanged, "OnChildrenChanged");
}

Node* Node::Child(int index) const {
    if (index < 0 || index >= ChildCount()) throw IndexOutOfRangeError(Format("{0} has no child {1}", Path(), index));
    return children[index].get();
}

int Node::SiblingIndex() const {
    if (!parent && !scene) return 0;
    const Siblings& siblings = GetSiblings();
    // Search from the end, where most nodes are added and removed.
    for (size_t i = siblings.size(); i-- > 0;) {
        if (siblings[i].get() == this) return int(i);
    }
    // Reached while Destroy runs its callbacks: the node has left the list but still has its
    // parent.
    return 0;
}

void Node::SetSiblingIndex(int index) {
    if (destroyed) return;
    Siblings& siblings = GetSiblings();
    index = std::clamp(index, 0, int(siblings.size()) - 1);
    if (siblings[index].get() == this) return;
    std::unique_ptr<Node> self = Detach();
    // The index counts places in the finished list. Moving A to 2 in A, B, C leaves B, C after
    // Detach, and inserting at 2 gives B, C, A.
    siblings.insert(siblings.begin() + index, std::move(self));
    if (parent) parent->NotifyChildrenChanged();
}

}  // namespace engine
