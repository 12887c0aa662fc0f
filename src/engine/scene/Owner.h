#pragma once

#include "Zevrin.CoreModule/Lifetime.h"

namespace engine {

/// The owner of a callback or a task. IsGone is always false if no owner was given.
class Owner {
public:
    Owner() = default;
    explicit Owner(const zevrin::Tracked* owner) : owner_(owner), given_(owner != nullptr) {}

    bool IsGone() const { return given_ && !owner_; }
    bool Is(const zevrin::Tracked* owner) const { return owner_.Get() == owner; }

private:
    zevrin::Ref<const zevrin::Tracked> owner_;
    bool given_ = false;
};

}  // namespace engine
