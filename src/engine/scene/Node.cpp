#include "engine/scene/Node.h"

#include <algorithm>
#include <utility>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/SceneGraph.h"

namespace engine {

Node::Node(std::string name, SceneGraph& graph) : graph_(graph), name_(std::move(name)) {
    ++graph_.liveNodes;
}

Node::~Node() {
    components_.clear();
    --graph_.liveNodes;
}

Node* Node::Create(std::string name, Node* parent) {
    return Spawn(std::move(name), parent, false);
}

Node* Node::CreateDormant(std::string name, Node* parent) {
    return Spawn(std::move(name), parent, true);
}

Node* Node::Spawn(std::string name, Node* parent, bool dormant) {
    SceneGraph& graph = parent ? parent->graph_ : SceneGraph::Instance();
    Node* node = new Node(std::move(name), graph);
    node->dormant_ = dormant;
    node->parent_ = parent;
    node->scene_ = parent ? nullptr : &graph.Current();
    node->GetSiblings().emplace_back(node);
    node->UpdateActivityFlags();
    if (parent && parent->destroyed_) {
        // The new node is destroyed from the start, but usable until the frame ends, like its parent.
        node->destroyed_ = true;
        node->Expire();
    } else if (parent) {
        parent->NotifyChildrenChanged();
    }
    return node;
}

Component* Node::Add(std::unique_ptr<Component> (*make)()) {
    Component* component = components_.emplace_back(make()).get();
    component->node_ = this;
    component->graph_ = &graph_;
    component->make_ = make;
    MarkSubtreeChanged();
    ++graph_.liveComponents;
    if (destroyed_) {
        component->EndLife();
        component->Expire();
    } else {
        component->Create();
        component->SyncLive();
    }
    return component;
}

void Node::Destroy() {
    if (destroyed_) return;
    MarkDestroyed();
    // Remove the node from the tree before any callback runs. Otherwise a callback could find it there, or destroy it
    // again with an ancestor. It keeps its parent pointer until the callbacks have run.
    graph_.FreeAtFrameEnd(Detach());
    graph_.ForEachComponent(*this, SceneGraph::Order::TopDown, &Component::FollowNode);
    graph_.ForEachComponent(*this, SceneGraph::Order::TopDown, &Component::EndLife);
    ExpireSubtree();
    LeaveCleanSiblings();
    scene_ = nullptr;
    if (Node* parent = std::exchange(parent_, nullptr)) parent->NotifyChildrenChanged();
}

void Node::DestroyChildren() {
    while (!destroyed_ && !children_.empty()) children_.back()->Destroy();
}

void Node::MarkDestroyed() {
    destroyed_ = true;
    activeInHierarchy_ = false;
    for (const auto& child : children_) child->MarkDestroyed();
}

void Node::ExpireSubtree() {
    Expire();
    for (const auto& component : components_) component->Expire();
    for (const auto& child : children_) child->ExpireSubtree();
}

std::string Node::Path() const {
    return parent_ ? parent_->Path() + "/" + name_ : name_;
}

void Node::SetActive(bool active) {
    if (active_ == active) return;
    active_ = active;
    RefreshActivity();
    if (parent_) parent_->NotifyChildrenChanged();
}

void Node::Wake() {
    if (!std::exchange(dormant_, false)) return;
    UpdateActivityFlags();
    graph_.ForEachComponent(*this, SceneGraph::Order::LeavesFirst, &Component::Create);
    graph_.ForEachComponent(*this, SceneGraph::Order::TopDown, &Component::SyncLive);
    if (parent_) parent_->NotifyChildrenChanged();
}

void Node::WakeChildrenAsRoots() {
    // Make all children roots before the first one wakes, so that an OnCreate can find the others.
    std::vector<Node*> roots;
    for (Node* child : Children()) {
        if (!std::exchange(child->dormant_, true)) roots.push_back(child);
        child->SetParent(nullptr);
    }
    Destroy();
    for (Node* root : roots) root->Wake();
}

void Node::MakeTemplate() {
    template_ = dormant_ = true;
    SetActive(false);
}

bool Node::IsDormant() const {
    for (const Node* node = this; node; node = node->parent_) {
        if (node->dormant_) return true;
    }
    return false;
}

void Node::RefreshActivity() {
    const bool was = activeInHierarchy_;
    // Update all flags first, so that each callback sees the new state of the whole subtree.
    UpdateActivityFlags();
    if (was != activeInHierarchy_) graph_.ForEachComponent(*this, SceneGraph::Order::TopDown, &Component::FollowNode);
}

void Node::UpdateActivityFlags() {
    const bool active = active_ && !dormant_ && !destroyed_ && (!parent_ || parent_->activeInHierarchy_);
    if (active == activeInHierarchy_) return;
    activeInHierarchy_ = active;
    for (const auto& child : children_) child->UpdateActivityFlags();
}

Node* Node::Root() {
    return parent_ ? parent_->Root() : this;
}

bool Node::IsWithin(const Node* ancestor) const {
    return this == ancestor || (parent_ && parent_->IsWithin(ancestor));
}

void Node::SetParent(Node* parent, Keep keep) {
    if (destroyed_ || parent == parent_) return;
    if (parent && parent->IsWithin(this)) {
        throw ArgumentError(Format("{0} cannot become a child of {1}", Path(), parent->Path()));
    }
    if (parent && parent->destroyed_) return Destroy();
    Move(parent, parent ? nullptr : &graph_.Current(), keep);
}

void Node::KeepAcrossScenes() {
    if (!destroyed_ && scene_ != &graph_.Lasting()) Move(nullptr, &graph_.Lasting(), Keep::World);
}

void Node::Move(Node* parent, Scene* scene, Keep keep) {
    const bool wasDormant = IsDormant();
    if (keep == Keep::World) ExpressIn(parent);
    std::unique_ptr<Node> self = Detach();
    Node* const oldParent = std::exchange(parent_, parent);
    scene_ = scene;
    GetSiblings().push_back(std::move(self));
    MarkWorldDirty();

    for (Component* component : Components()) component->Notify(&Component::OnParentChanged, "OnParentChanged");
    if (wasDormant) graph_.ForEachComponent(*this, SceneGraph::Order::LeavesFirst, &Component::Create);
    RefreshActivity();
    if (oldParent) oldParent->NotifyChildrenChanged();
    if (parent) parent->NotifyChildrenChanged();
}

Node::Siblings& Node::GetSiblings() const {
    return parent_ ? parent_->children_ : scene_->roots_;
}

std::unique_ptr<Node> Node::Detach() {
    Siblings& siblings = GetSiblings();
    const auto place = siblings.begin() + SiblingIndex();
    std::unique_ptr<Node> self = std::move(*place);
    siblings.erase(place);
    return self;
}

void Node::MarkSubtreeChanged() {
    for (Node* node = this; node; node = node->parent_) ++node->subtreeVersion_;
}

void Node::NotifyChildrenChanged() {
    if (destroyed_) return;
    MarkSubtreeChanged();
    for (Component* component : Components()) component->Notify(&Component::OnChildrenChanged, "OnChildrenChanged");
}

Node* Node::Child(int index) const {
    if (index < 0 || index >= ChildCount()) throw IndexOutOfRangeError(Format("{0} has no child {1}", Path(), index));
    return children_[index].get();
}

int Node::SiblingIndex() const {
    if (!parent_ && !scene_) return 0;
    const Siblings& siblings = GetSiblings();
    // Search from the end, where most nodes are added and removed.
    for (size_t i = siblings.size(); i-- > 0;) {
        if (siblings[i].get() == this) return int(i);
    }
    return 0;
}

void Node::SetSiblingIndex(int index) {
    if (destroyed_) return;
    Siblings& siblings = GetSiblings();
    index = std::clamp(index, 0, int(siblings.size()) - 1);
    if (siblings[index].get() == this) return;
    std::unique_ptr<Node> self = Detach();
    siblings.insert(siblings.begin() + index, std::move(self));
    if (parent_) parent_->NotifyChildrenChanged();
}

}  // namespace engine
