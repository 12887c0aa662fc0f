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

/// One word. A name from outside must be that, since it becomes part of an archive's path.
bool IsPlainWord(std::string_view name);

/// Loads the layout of a view or a confirmation box from the archive "ui/<name in lower case>". `loaded` is not called
/// when there is none, or when `owner` has gone.
void LoadLayoutByName(const std::string& name, const Tracked* owner, std::function<void(const LayoutTemplate&)> loaded);

/// Logs that the layout's root lacks the component that it is loaded for.
void ReportMissingRootComponent(const LayoutTemplate& layout, const char* component);

/// Builds the layout, still dormant, as the last child of `parent`. Null, and nothing is built, when its root has no T.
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
