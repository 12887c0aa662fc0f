#pragma once

#include <string_view>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/assets/Resources.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Holds the one T of a client that is made from a built-in layout and kept across maps.
template <class T>
class BuiltInInstance : public Singleton<BuiltInInstance<T>> {
public:
    /// Null when there is no layout at `path`.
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
