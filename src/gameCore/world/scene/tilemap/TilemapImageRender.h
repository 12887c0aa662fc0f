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

/// Streams the ground of a map: large pictures, of which only those around the look-at point are loaded.
class TilemapImageRender : public Component {
public:
    void UpdateRender(int32_t mapId, Vec2 mapSize, const Vec3& lookPoint);

private:
    DECLARED(TilemapImageRender);

    struct TilemapImageCellRender {
        Ref<MeshRenderer> mesh;
        GridCoord cellPosition;
        /// Its tile is among those in view; otherwise it may be given another.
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
