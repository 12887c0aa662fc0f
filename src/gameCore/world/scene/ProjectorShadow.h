#pragma once

#include <vector>

#include "engine/render/Renderer.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

class CEntity;

/// Real-time shadows: the figures of the units near the view, drawn once more, dark and slanted along the ground.
class ProjectorShadow : public Renderer {
public:
    /// Made from the built-in "game/ProjectorShadow" on first use; null when that cannot be loaded.
    static ProjectorShadow* Instance();
    /// Nothing while there is no instance.
    static void ActiveInstance(bool isActive);

    /// Starts a frame's shadows around the point that the camera looks at.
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

    /// Half the side of the square in which units cast shadows.
    float mProjectorSize = 23;
    /// The direction of the light, in degrees.
    float shadowRotationX = 45;
    float shadowRotationY = -30;
    Color shadowColor{0, 0, 0, 0.2f};

    Vec3 lookAt{};
    std::vector<Caster> casters;
};

}  // namespace tyrsk
