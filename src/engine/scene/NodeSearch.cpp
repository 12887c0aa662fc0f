/*
 * Finds nodes by path or name, and components through a Caster that returns non-null for a match,
 * so these walks need not know the type. Downward walks are depth first and take children in list
 * order, so the first match in that order wins. A miss gives null, and ThrowMissing builds the
 * error that names the node's path and the type.
 */
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/TypeName.h"
#include "engine/scene/Node.h"

namespace engine {

Node* Node::Find(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (const auto& child : children) {
        if (child->name != name) continue;
        // Siblings may share a name, so a dead end does not finish the search: for "a/b" with two
        // children "a", the second is tried when the first has no "b".
        if (slash == std::string_view::npos) return child.get();
        if (Node* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Node* Node::FindDescendant(std::string_view name, Inactive inactive) const {
    for (const auto& child : children) {
        if (inactive == Inactive::Skip && !child->active) continue;
        if (child->name == name) return child.get();
        if (Node* found = child->FindDescendant(name, inactive)) return found;
    }
    return nullptr;
}

void* Node::Search(Caster cast) const {
    for (const auto& component : components) {
        if (void* found = cast(component.get())) return found;
    }
    return nullptr;
}

void* Node::SearchUp(Caster cast, Inactive inactive) const {
    for (const Node* node = this; node; node = node->parent) {
        if (inactive == Inactive::Skip && !node->activeInHierarchy) continue;
        if (void* found = node->Search(cast)) return found;
    }
    return nullptr;
}

// The node where the search begins is not checked for being active, only the children are. With a
// list, each match is appended and the result stays null, so the recursion visits the whole
// subtree instead of stopping at the first match.
void* Node::SearchDown(Caster cast, Inactive inactive, void* list, void (*append)(void* list, void* found)) const {
    for (const auto& component : components) {
        void* found = cast(component.get());
        if (!found) continue;
        if (!list) return found;
        append(list, found);
    }
    for (const auto& child : children) {
        if (inactive == Inactive::Skip && !child->active) continue;
        if (void* found = child->SearchDown(cast, inactive, list, append)) return found;
    }
    return nullptr;
}

void Node::ThrowMissing(const std::type_info& type) const {
    throw NullReferenceError(Format("{0} has no {1}", Path(), ShortTypeName(type)));
}

}  // namespace engine
