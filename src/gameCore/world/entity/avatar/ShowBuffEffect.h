#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class SkeletonAnimation;
}

namespace tyrsk {

/// On a base model: tints or petrifies the skeletons that it had when this was added.
class ShowBuffEffect : public Component {
public:
    /// The flag is made of GameAvatar's kShowEffect bits; 0 brings back the plain look.
    void Show(int32_t buffEffectFlag, const Color& buffColor);

private:
    void OnCreate() override;

    struct Part {
        Ref<SkeletonAnimation> skeleton;
        Color ownColor;
    };

    std::vector<Part> parts;
};

}  // namespace tyrsk
