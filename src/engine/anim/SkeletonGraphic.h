#pragma once

#include "engine/anim/SkeletonHolder.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A skeleton in the interface. The box neither scales nor clips it; additive slots are drawn like any other.
class SkeletonGraphic : public Graphic, public SkeletonHolder {
public:
    SkeletonGraphic() { SetHitTarget(false); }

    /// Units of the canvas to a point of the figure.
    float zoom = 1;
    /// Where in the box the figure's origin is: by default its feet stand on the middle of the bottom edge.
    Vec2 origin{0.5f, 0};

    float UnitsPerPoint() const override { return zoom; }
    Vec2 OriginInNode() const override;
    void Paint(Painter& painter) override;

protected:
    void BuildMesh(UiMesh& mesh) override;
    void OnCreate() override { skeleton_.Initialize(); }
    void OnEnable() override { StartPlaying(); }
    void OnDisable() override { StopPlaying(); }

private:
    DECLARED(SkeletonGraphic);
};

}  // namespace engine
