#pragma once

#include <string_view>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/assets/Resources.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Creates a T from a built-in layout on first use, and keeps it across maps. Each client has one T.
template <class T>
class BuiltInInstance : public Singleton<BuiltInInstance<T>> {
public:
    /// Returns null when there is no layout at `path`.
    T* Get(std::string_view path) {
        if (instance) return instance.Get();
        if (const auto layout = Resources::Load<LayoutTemplate>(path)) {
            Node* root = layout->Instantiate();
            root->KeepAcrossScenes();
            instance = root->Require<T>();
        }
        return instance.Get();
    }

private:
    Ref<T> instance;
};

}  // namespace tyrsk
