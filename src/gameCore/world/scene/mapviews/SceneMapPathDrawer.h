#pragma once

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/UiMesh.h"
#include "gameBase/Prelude.h"

namespace engine {
class Label;
}

namespace tyrsk {

class CPlayerEntity;

/// Lies over the map window's picture: draws the way that the player is walking, and sends the player to a tapped
/// point.
class SceneMapPathDrawer : public Graphic, public ClickHandler {
public:
    void UpdateShow(CPlayerEntity* pa);
    /// The map coordinates under the pointer, or nothing while it is elsewhere.
    void UpdateMouseCoordinateText();
    void OnPointerClick(const PointerEvent& event) override;
    bool TakesQuickOrders() const override { return true; }

    // Drawing. Points count from the picture's centre, and all sprites are of one atlas.

    void BegainDraw() { drawn.Clear(); }
    void EndDraw() { MarkMeshDirty(); }
    void ClearDraw();
    /// At the sprite's own size.
    void Draw(const Sprite& sprite, Vec2 p, Color32 tint);
    /// The sprite's middle column is stretched along the way. Its left half caps the start, its right half the end.
    void DrawPath(const Sprite& sprite, Vec2 start, Vec2 end, Color32 tint, bool bDrawEndTrailer);
    /// A dotted line. `step` is the share of the way between two dots; nothing is drawn unless it is above 0.
    void DrawPathPoints(Vec2 start, Vec2 end, float step);
    /// Counter-clockwise, by radians.
    static Vec2 RotateVector2(Vec2 v, float delta);

    /// From the picture's lower left corner.
    Vec2 OnPicture(const Vec3& position) const { return Vec2(position.x, position.z) * coordinateScale; }

    /// Units of the picture to a world unit.
    float coordinateScale = 1;

private:
    DECLARED(SceneMapPathDrawer);

    void BuildMesh(UiMesh& mesh) override { mesh.Append(drawn); }
    /// In world x and z.
    Vec2 MapPointAt(Vec2 screenPoint) const;

    SpritePtr pathPointSprite;
    SpritePtr pathEndSprite;
    Ref<Label> pathEndCoordinateText;
    Ref<Label> mouseCoordinateText;

    UiMesh drawn;
};

}  // namespace tyrsk
