#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvents.h"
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

    /// From the picture's lower left corner.
    Vec2 OnPicture(const Vec3& position) const { return Vec2(position.x, position.z) * coordinateScale; }

    /// Units of the picture to a world unit.
    float coordinateScale = 1;

private:
    DECLARED(SceneMapPathDrawer);

    void BuildMesh(UiMesh& mesh) override;
    void DrawPath(UiMesh& mesh, Vec2 start, Vec2 end) const;
    void ClearDraw();
    /// In world x and z.
    Vec2 MapPointAt(Vec2 screenPoint) const;

    SpritePtr pathPointSprite;
    SpritePtr pathEndSprite;
    Ref<Label> pathEndCoordinateText;
    Ref<Label> mouseCoordinateText;

    /// On the picture, from the last way point back to the player.
    std::vector<Vec2> route;
    Vec2 target{};
};

}  // namespace tyrsk
