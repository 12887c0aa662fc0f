#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "gameCore/world/scene/areas/AreaShade.h"
#include "gameCore/world/scene/areas/RedSafeArea.h"

namespace tyrsk {

/// Tints a picture of the map outside up to three circles. Draws nothing without circles.
class UIAreaMask : public Graphic {
public:
    void Begin() { newAreaList.clear(); }
    /// The position is relative to the lower left corner of the graphic. A fourth circle is ignored.
    void Push(float xLeft, float yBottom, float r);
    /// Shows the circles that were pushed since Begin. Does nothing when they have not changed.
    void Finish();
    /// Calls Begin, then Push for each area, then Finish. The picture has `scale` units per world unit, and `origin` is
    /// the lower left corner of its visible part.
    void Show(std::span<const RedSafeArea> areas, float scale, Vec2 origin = {});
    void Clear();
    int32_t AreaListCount() const { return static_cast<int32_t>(areaList.size()); }

    float edgeBlur = 10;

private:
    void BuildMesh(UiMesh& mesh) override;

    std::vector<AreaCircle> areaList;
    std::vector<AreaCircle> newAreaList;
};

/// A nine-sliced sprite. Its middle covers one circle, and its border stretches to the edges of the graphic.
class UIAreaMaskImage : public Graphic {
public:
    void Begin() {}
    /// Sets the circle, in the graphic's local coordinates.
    void Push(float x, float y, float r) { area = {{x, y}, r}; }
    void Finish() { MarkMeshDirty(); }
    void Clear();

    SpritePtr m_Sprite;

private:
    void BuildMesh(UiMesh& mesh) override;

    AreaCircle area;
};

}  // namespace tyrsk
