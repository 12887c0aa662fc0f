#pragma once

#include "engine/ui/BoxPart.h"

namespace engine {

/// Hides whatever of its node and the nodes beneath lies outside the box, from the eye and from the pointer.
class Mask : public BoxPart {
public:
    /// Of the corners; a large one makes a round window.
    float radius = 0;

    void BeginPaint(Painter& painter) override;
    bool AdmitsPointer(Vec2 point) const override;
};

}  // namespace engine
