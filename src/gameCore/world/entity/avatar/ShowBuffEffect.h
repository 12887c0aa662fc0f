#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class SkeletonAnimation;
}

namespace tyrsk {

/// Tints or petrifies the skeletons that the base model had when this component was added.
class ShowBuffEffect : public Component {
public:
    /// `buffEffectFlag` combines GameAvatar's kShowEffect bits. 0 restores the normal look.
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
