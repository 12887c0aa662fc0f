#pragma once

#include <vector>

#include "engine/render/Renderer.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class CEntity;

/// Real-time shadows: the figures of the units near the view are drawn a second time, dark and slanted along the
/// ground.
class ProjectorShadow : public Renderer {
public:
    /// Created from the built-in layout "game/ProjectorShadow" on first use. Null when that cannot be loaded.
    static ProjectorShadow* Instance();
    /// Does nothing without an instance.
    static void ActiveInstance(bool isActive);

    /// Starts the shadows of a frame. `centre` is the point that the camera looks at.
    void BegainDraw(const Vec3& centre);
    void Draw(CEntity* unit);
    void EndDraw() {}

    Bounds LocalBounds() const override;
    void Draw(DrawList& list, const ScreenTransform& toScreen) override;

private:
    DECLARED(ProjectorShadow);

    struct Caster {
        Ref<Renderer> renderer;
        Vec3 foot;
    };

    /// Half the side of the square around the centre in which units have shadows.
    float mProjectorSize = 23;
    /// The direction of the light, in degrees.
    float shadowRotationX = 45;
    float shadowRotationY = -30;
    Color shadowColor{0, 0, 0, 0.2f};

    Vec3 lookAt{};
    std::vector<Caster> casters;
};

}  // namespace tyrsk
