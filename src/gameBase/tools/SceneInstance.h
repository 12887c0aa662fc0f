#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Names the one component of a type that the client has. It reads as empty once that is destroyed.
template <class T>
class SceneInstance : public Singleton<SceneInstance<T>> {
public:
    /// Brings nothing back to life, so a destructor may ask.
    static T* Get() {
        const SceneInstance* holder = SceneInstance::TryInstance();
        return holder ? holder->component.Get() : nullptr;
    }
    static void Set(T* current) { SceneInstance::Instance().component = current; }

private:
    Ref<T> component;
};

}  // namespace tyrsk
