#pragma once

#include "engine/ui/BoxPart.h"

namespace engine {

/// Fades its node and all beneath it as one, or lets the pointer through them.
class BoxGroup : public BoxPart {
public:
    float alpha = 1;
    bool takesPointer = true;

    void BeginPaint(Painter& painter) override;
    bool AdmitsPointer(Vec2) const override { return takesPointer; }
};

}  // namespace engine
