#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "gameCore/world/scene/areas/AreaShade.h"
#include "gameCore/world/scene/areas/RedSafeArea.h"

namespace tyrsk {

/// Tints a map picture outside up to three circles. Without circles its node is hidden.
class UIAreaMask : public Graphic {
public:
    void Begin() { newAreaList.clear(); }
    /// Measured from the graphic's lower left corner. A fourth circle is ignored.
    void Push(float xLeft, float yBottom, float r);
    /// Shows the circles pushed since Begin. An unchanged set costs nothing.
    void Finish();
    /// All three steps, for a picture of `scale` units to the world unit that is shown from `origin` on.
    void Show(std::span<const RedSafeArea> areas, float scale, Vec2 origin = {});
    void Clear();
    int32_t AreaListCount() const { return static_cast<int32_t>(areaList.size()); }

    float edgeBlur = 10;

private:
    void BuildMesh(UiMesh& mesh) override;

    std::vector<AreaCircle> areaList;
    std::vector<AreaCircle> newAreaList;
};

/// A nine-sliced sprite whose middle is laid over one circle, and whose border stretches to the graphic's edges.
class UIAreaMaskImage : public Graphic {
public:
    void Begin() {}
    /// In the graphic's own space.
    void Push(float x, float y, float r) { area = {{x, y}, r}; }
    void Finish() { MarkMeshDirty(); }
    void Clear();

    SpritePtr m_Sprite;

private:
    void BuildMesh(UiMesh& mesh) override;

    AreaCircle area;
};

}  // namespace tyrsk
