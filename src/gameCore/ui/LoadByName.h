#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

constexpr bool IsWordCharacter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}

/// Returns whether `name` is one word of letters, digits and underscores. Check every name from a server or a script,
/// because it becomes part of an archive's path.
bool IsPlainWord(std::string_view name);

/// Loads the layout of a view or a confirmation box from the archive "ui/<name in lower case>". Does not call `loaded`
/// when the layout does not exist or `owner` has been destroyed.
void LoadLayoutByName(const std::string& name, const Tracked* owner, std::function<void(const LayoutTemplate&)> loaded);

void ReportMissingRootComponent(const LayoutTemplate& layout, const char* component);

/// Instantiates the layout as the last child of `parent`, without activating it yet (call Node::Wake). Returns null and
/// creates nothing when the layout's root has no component T.
template <class T>
T* InstantiateRootOf(const LayoutTemplate& layout, Node* parent, const char* component) {
    Node* root = layout.InstantiateDormant(parent);
    T* found = root->Get<T>();
    if (!found) {
        root->Destroy();
        ReportMissingRootComponent(layout, component);
    } else {
        root->SetName(layout.Name());
    }
    return found;
}

}  // namespace tyrsk
