#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "engine/scene/Node.h"

namespace engine {

/// Copies a subtree: first the nodes and components, then the fields, because references need the copies of their
/// targets.
class Cloner {
public:
    Node* Clone(const Node& source, Node* parent) {
        // List the nodes before any is created, because `parent` may be inside the source.
        List(source);
        try {
            for (const Node* node : nodes_) CopyNode(*node, node == &source ? parent : CopyOf(node->parent_));
            for (const auto& [from, to] : components_) CopyFields(*from, *to);
        } catch (...) {
            if (root_) root_->Destroy();
            throw;
        }
        root_->Wake();
        return root_;
    }

private:
    void List(const Node& node) {
        nodes_.push_back(&node);
        for (const auto& child : node.children_) List(*child);
    }

    void CopyNode(const Node& source, Node* parent) {
        const bool isRoot = !root_;
        Node* copy = Node::Spawn(source.name_, parent, isRoot || source.dormant_);
        if (isRoot) root_ = copy;
        copies_[&source] = copy;
        copy->template_ = source.template_ && !isRoot;
        copy->active_ = source.active_ || (source.template_ && isRoot);
        copy->layer_ = source.layer_;
        copy->SetLocalPosition(source.localPosition_);
        copy->SetLocalRotation(source.localRotation_);
        copy->SetLocalScale(source.localScale_);
        for (const auto& component : source.components_) {
            Component* made = copy->Add(component->make_);
            copies_[component.get()] = made;
            components_.emplace_back(component.get(), made);
        }
    }

    void CopyFields(const Component& from, Component& to) {
        ComponentType::Of(from).ForEachField([&](const FieldInfo& field) { CopyField(field, &from, &to); });
    }

    void CopyField(const FieldInfo& field, const void* from, void* to) {
        const auto copyTo = [&](void* source) {
            field.Edit(to, [&](void* target) { CopyValue(*field.type, source, target); });
        };
        field.Read(from, std::cref(copyTo));
    }

    void CopyValue(const ValueType& type, void* from, void* to) {
        switch (type.kind) {
            case ValueType::Kind::Plain: return type.copy(from, to);
            case ValueType::Kind::Reference: return type.refer(to, CopyOf(type.target(from)));
            case ValueType::Kind::Event: return CopyWiring(*type.event(from), *type.event(to));
            case ValueType::Kind::Array:
                type.resize(to, type.size(from));
                for (size_t i = 0; i < type.size(from); ++i) CopyValue(*type.element, type.at(from, i), type.at(to, i));
                return;
            case ValueType::Kind::Struct:
                for (const FieldInfo& member : type.members()) CopyField(member, from, to);
                return;
        }
    }

    void CopyWiring(const EventBase& from, EventBase& to) {
        to.wired = from.wired;
        for (WiredCall& call : to.wired) {
            call.target = CopyOf(call.target.Get());
            for (Argument& argument : call.arguments) argument.node = CopyOf(argument.node.Get());
        }
    }

    /// Returns the copy of `original`, or `original` itself if it is outside the subtree.
    template <class T>
    T* CopyOf(T* original) const {
        const auto found = copies_.find(original);
        return found == copies_.end() ? original : static_cast<T*>(found->second);
    }

    Node* root_ = nullptr;
    std::vector<const Node*> nodes_;
    std::vector<std::pair<const Component*, Component*>> components_;
    std::unordered_map<const Tracked*, Tracked*> copies_;
};

Node* Node::Clone(Node* parent) const {
    return Cloner().Clone(*this, parent);
}

}  // namespace engine
