#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Holds the single instance of a component type. Empty when that component has been destroyed.
template <class T>
class SceneInstance : public Singleton<SceneInstance<T>> {
public:
    /// Never creates anything, so it is safe in a destructor.
    static T* Get() {
        const SceneInstance* holder = SceneInstance::TryInstance();
        return holder ? holder->component.Get() : nullptr;
    }
    static void Set(T* current) { SceneInstance::Instance().component = current; }

private:
    Ref<T> component;
};

}  // namespace tyrsk
