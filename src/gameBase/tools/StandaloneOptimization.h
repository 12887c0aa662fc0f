#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Sleeps for one millisecond in every frame to save processor time.
class StandaloneOptimization : public Component {
public:
    /// Returns the single instance, and creates it on the first call. It is kept across scenes.
    static StandaloneOptimization* CreateInstance();

private:
    void OnUpdate() override;
};

}  // namespace tyrsk
