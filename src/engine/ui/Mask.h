#pragma once

#include "engine/ui/BoxPart.h"

namespace engine {

/// Clips its node and subtree to the box, for drawing and for the pointer.
class Mask : public BoxPart {
public:
    /// The radius of the corners. A large one makes the mask round.
    float radius = 0;

    void BeginPaint(Painter& painter) override;
    bool AdmitsPointer(Vec2 point) const override;
};

}  // namespace engine
