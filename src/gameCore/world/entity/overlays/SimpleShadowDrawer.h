#pragma once

#include "engine/render/Sprite.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/entity/overlays/OverlayMesh.h"

namespace tyrsk {

/// Draws the blob shadows below units as one mesh, like HpBarDrawer. Part of `<UnitOverlays>`.
class SimpleShadowDrawer : public Component {
public:
    /// Null outside a map.
    static SimpleShadowDrawer* Current();

    void BegainDraw() { ClearDraw(); }
    /// Draws a square of half-size `r` on the ground. Does nothing when the mesh is full.
    void Draw(const Vec3& pos, float r);
    /// Does nothing, because the shadows are visible as soon as they are drawn.
    void EndDraw() {}
    void ClearDraw() { mesh.Clear(); }

    SpritePtr sprite;

private:
    void OnCreate() override;

    OverlayMesh mesh;
};

}  // namespace tyrsk
