/*
 * Implements Node::Clone with a Cloner that serves for one copy. It lists the source nodes, builds
 * a dormant copy of each with its components, and records every pair in a map from original to
 * copy. The fields follow in a second pass, which uses the map to turn references into the subtree
 * towards the copy. Waking the root comes last, so OnCreate sees the copied fields.
 */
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
            // List puts parents before their children, so the copy of `node->parent` exists by the
            // time it is looked up.
            for (const Node* node : nodes) CopyNode(*node, node == &source ? parent : CopyOf(node->parent));
            for (const auto& [from, to] : components) CopyFields(*from, *to);
        } catch (...) {
            // Removes the half-built copy from the tree. `root` is still null if the first node
            // could not be created.
            if (root) root->Destroy();
            throw;
        }
        root->Wake();
        return root;
    }

private:
    void List(const Node& node) {
        nodes.push_back(&node);
        for (const auto& child : node.children) List(*child);
    }

    void CopyNode(const Node& source, Node* parent) {
        const bool isRoot = !root;
        // A dormant root holds back the whole copy until Wake. Below it, only nodes that were
        // dormant in the source are dormant themselves.
        Node* copy = Node::Spawn(source.name, parent, isRoot || source.dormant);
        if (isRoot) root = copy;
        copies[&source] = copy;
        copy->isTemplate = source.isTemplate && !isRoot;
        // The root copied from a template becomes an ordinary active node, while a template nested
        // below it stays an inactive template. The flag is set directly, since Wake works out the
        // activity later.
        copy->active = source.active || (source.isTemplate && isRoot);
        copy->layer = source.layer;
        copy->SetLocalPosition(source.localPosition);
        copy->SetLocalRotation(source.localRotation);
        copy->SetLocalScale(source.localScale);
        for (const auto& component : source.components) {
            Component* made = copy->Add(component->make);
            copies[component.get()] = made;
            components.emplace_back(component.get(), made);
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
                // Resize first, so that each target element exists. For three references this
                // makes room for three and then handles each one as a Reference.
                type.resize(to, type.size(from));
                for (size_t i = 0; i < type.size(from); ++i) CopyValue(*type.element, type.at(from, i), type.at(to, i));
                return;
            case ValueType::Kind::Struct:
                for (const FieldInfo& member : type.members()) CopyField(member, from, to);
                return;
        }
    }

    void CopyWiring(const EventBase& from, EventBase& to) {
        // The copied calls still point at the original targets and nodes until the loop redirects
        // them.
        to.wired = from.wired;
        for (WiredCall& call : to.wired) {
            call.target = CopyOf(call.target.Get());
            for (Argument& argument : call.arguments) argument.node = CopyOf(argument.node.Get());
        }
    }

    /// Returns the copy of `original`, or `original` itself if it is outside the subtree.
    template <class T>
    T* CopyOf(T* original) const {
        // Null is never a key, so a null reference stays null. The cast holds because a node is
        // paired with a node, and a component with one from the same `make`.
        const auto found = copies.find(original);
        return found == copies.end() ? original : static_cast<T*>(found->second);
    }

    Node* root = nullptr;
    std::vector<const Node*> nodes;
    std::vector<std::pair<const Component*, Component*>> components;
    std::unordered_map<const Tracked*, Tracked*> copies;
};

Node* Node::Clone(Node* parent) const {
    return Cloner().Clone(*this, parent);
}

}  // namespace engine
