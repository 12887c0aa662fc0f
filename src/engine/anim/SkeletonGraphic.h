#pragma once

#include "engine/anim/SkeletonHolder.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Draws a skeleton in the interface. The node's box neither scales nor clips the figure. Additive slots are drawn like
/// normal ones.
class SkeletonGraphic : public Graphic, public SkeletonHolder {
public:
    SkeletonGraphic() { SetHitTarget(false); }

    /// Canvas units per point of the figure.
    float zoom = 1;
    /// The position of the figure's origin, as a fraction of the box's size. By default, the feet are at the middle of
    /// the bottom edge.
    Vec2 origin{0.5f, 0};

    float UnitsPerPoint() const override { return zoom; }
    Vec2 OriginInNode() const override;
    void Paint(Painter& painter) override;

protected:
    void BuildMesh(UiMesh& mesh) override;
    void OnCreate() override { skeleton.Initialize(); }
    void OnEnable() override { StartPlaying(); }
    void OnDisable() override { StopPlaying(); }

private:
    DECLARED(SkeletonGraphic);
};

}  // namespace engine
