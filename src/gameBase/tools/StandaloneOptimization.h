#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Gives the processor a millisecond's rest in every frame.
class StandaloneOptimization : public Component {
public:
    /// The one instance, made if there is none. It survives scene loads.
    static StandaloneOptimization* CreateInstance();

private:
    void OnUpdate() override;
};

}  // namespace tyrsk
