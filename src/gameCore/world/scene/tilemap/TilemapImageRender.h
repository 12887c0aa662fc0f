#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameBase/tilemap/GridCoord.h"

namespace engine {
class MeshRenderer;
}

namespace tyrsk {

/// Shows the ground of a map, which consists of large pictures. Only the pictures around the look-at point are loaded.
class TilemapImageRender : public Component {
public:
    void UpdateRender(int32_t mapId, Vec2 mapSize, const Vec3& lookPoint);

private:
    DECLARED(TilemapImageRender);

    struct TilemapImageCellRender {
        Ref<MeshRenderer> mesh;
        GridCoord cellPosition;
        /// Whether its picture is near the look-at point. If not, another picture may use this object.
        bool valid = false;
    };

    void OnLateUpdate() override;
    void AddCellRender(GridCoord cell, int32_t mapId);
    MeshRenderer* CreateCellRender();
    void LoadCellImage(size_t index, int32_t mapId, GridCoord cell);

    /// The size of one picture in world units.
    float cell_render_x = 10.24f;
    float cell_render_z = 15.36f;

    std::vector<TilemapImageCellRender> cellRenderList;
    GridCoord preRenderCenter{-1, -1};
};

}  // namespace tyrsk
