#pragma once

#include <array>
#include <vector>

#include "engine/render/Sprite.h"
#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/entity/overlays/OverlayMesh.h"

namespace tyrsk {

class CEntity;

/// Draws the HP and MP bars above units as one mesh, which is rebuilt in every frame without allocating. Call
/// BegainDraw, then Draw for each unit, then EndDraw. Positions are in the space of the units' parent node. Part of
/// `<UnitOverlays>`.
class HpBarDrawer : public Component {
public:
    // The kinds of bar, which are also the indexes of their sprites.
    static constexpr int kShowTypeNone = 0;
    static constexpr int kShowTypeEnemy = 1;
    static constexpr int kShowTypeFriend = 2;
    static constexpr int kShowTypeNeutral = 3;
    static constexpr int kShowTypeMp = 4;

    /// Null outside a map.
    static HpBarDrawer* Current();

    void BegainDraw(const Quat& cameraRoration);
    void Draw(CEntity& ga);
    /// Draws one bar, or nothing when the mesh has no room for the whole bar.
    void DrawBar(const Vec3& centre, int kind, float fraction);
    /// Does nothing, because the bars are visible as soon as they are drawn.
    void EndDraw() {}
    void ClearDraw() { mesh.Clear(); }

    /// All from one atlas: first the empty part of every bar, then the filled part of each kind.
    std::vector<SpritePtr> sprites;
    Vec2 hpBarSize{1.1f, 0.12f};

private:
    void OnCreate() override;
    bool HasSprite(int kind) const { return kind > kShowTypeNone && kind < std::ssize(sprites); }
    void AddStretch(const Vec3& centre, const Sprite& sprite, float from, float to);

    OverlayMesh mesh;
    /// Offsets from the centre of a bar: bottom left, top left, top right, bottom right.
    std::array<Vec3, 4> corners{};
};

}  // namespace tyrsk
