#pragma once

#include "engine/scene/Component.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

/// Shows the frame rate.
class FPSInfo : public Component {
public:
    Ref<Label> fpsLabel;

private:
    void OnUpdate() override;
};

}  // namespace tyrsk
