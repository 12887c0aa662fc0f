#pragma once

#include "engine/render/Sprite.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/entity/overlays/OverlayMesh.h"

namespace tyrsk {

/// Draws the blob shadows of all units as one mesh, in the manner of HpBarDrawer. Part of `<UnitOverlays>`.
class SimpleShadowDrawer : public Component {
public:
    /// Null outside a map.
    static SimpleShadowDrawer* Current();

    void BegainDraw() { ClearDraw(); }
    /// A square of half-size `r` on the ground; nothing when the frame's room is used up.
    void Draw(const Vec3& pos, float r);
    /// The shadows show as they are drawn, so nothing is left to do.
    void EndDraw() {}
    void ClearDraw() { mesh.Clear(); }

    SpritePtr sprite;

private:
    void OnCreate() override;

    OverlayMesh mesh;
};

}  // namespace tyrsk
