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

/// Covers the picture in the map window. Draws the path on which the player is walking, and sends the player to a point
/// that was tapped.
class SceneMapPathDrawer : public Graphic, public ClickHandler {
public:
    void UpdateShow(CPlayerEntity* pa);
    /// Shows the map coordinates under the pointer. Shows nothing when the pointer is not over the picture.
    void UpdateMouseCoordinateText();
    void OnPointerClick(const PointerEvent& event) override;
    bool AllowsQuickRepeat() const override { return true; }

    // Drawing. Points are relative to the picture's centre.

    void BegainDraw() { drawn.Clear(); }
    void EndDraw() { MarkMeshDirty(); }
    void ClearDraw();
    /// Draws the sprite in its own size.
    void Draw(const Sprite& sprite, Vec2 p, Color32 tint);
    /// Draws a line by stretching the middle column of the sprite. The left half of the sprite forms the start of the
    /// line. With `bDrawEndTrailer`, the right half forms the end.
    void DrawPath(const Sprite& sprite, Vec2 start, Vec2 end, Color32 tint, bool bDrawEndTrailer);
    /// Draws a dotted line. `step` is the distance between two dots, as a fraction of the line. Draws nothing unless it
    /// is above 0.
    void DrawPathPoints(Vec2 start, Vec2 end, float step);
    /// Rotates counter-clockwise by `delta` radians.
    static Vec2 RotateVector2(Vec2 v, float delta);

    /// Returns the point relative to the picture's lower left corner.
    Vec2 OnPicture(const Vec3& position) const { return Vec2(position.x, position.z) * coordinateScale; }

    /// Picture units per world unit.
    float coordinateScale = 1;

private:
    DECLARED(SceneMapPathDrawer);

    void BuildMesh(UiMesh& mesh) override { mesh.Append(drawn); }
    /// Returns world x and z.
    Vec2 MapPointAt(Vec2 screenPoint) const;

    SpritePtr pathPointSprite;
    SpritePtr pathEndSprite;
    Ref<Label> pathEndCoordinateText;
    Ref<Label> mouseCoordinateText;

    UiMesh drawn;
};

}  // namespace tyrsk
