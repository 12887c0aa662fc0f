#pragma once

#include "engine/ui/BoxPart.h"

namespace engine {

/// Multiplies the opacity of its node and subtree by `alpha`. If `takesPointer` is false, the pointer passes through
/// them.
class BoxGroup : public BoxPart {
public:
    float alpha = 1;
    bool takesPointer = true;

    void BeginPaint(Painter& painter) override;
    bool AdmitsPointer(Vec2) const override { return takesPointer; }
};

}  // namespace engine
