#pragma once

#include "Zevrin.CoreModule/Lifetime.h"

namespace engine {

/// The owner of a callback or a task. IsGone is always false if no owner was given.
class Owner {
public:
    Owner() = default;
    explicit Owner(const zevrin::Tracked* owner) : owner(owner), given(owner != nullptr) {}

    bool IsGone() const { return given && !owner; }
    bool Is(const zevrin::Tracked* owner) const { return this->owner.Get() == owner; }

private:
    zevrin::Ref<const zevrin::Tracked> owner;
    bool given = false;
};

}  // namespace engine
