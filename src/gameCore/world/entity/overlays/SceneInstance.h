#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Names the one component of a type that the current scene has. It reads as empty once that has gone with its scene.
template <class T>
struct SceneInstance : Singleton<SceneInstance<T>> {
    static T* Get() { return SceneInstance::Instance().component.Get(); }
    static void Set(T* current) { SceneInstance::Instance().component = current; }

    Ref<T> component;
};

}  // namespace tyrsk
