#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Draws many small sprites in one mesh, such as the marks on a map. The first cell is drawn on top.
class CustomDraw : public Graphic {
public:
    struct DrawCell {
        int uid = 0;
        int spriteIndex = 0;
        Vec2 offset{0};      ///< relative to the centre of the box
        float rotation = 0;  ///< in degrees
    };

    /// Returns false and changes nothing when `spriteIndex` is outside `sprites`.
    bool AddOrUpdateDrawCell(int uid, int spriteIndex, Vec2 offset, float rotation);
    bool RemoveDrawCellByUid(int uid);
    void ClearAllDrawCells();
    /// Returns -1 when there is no cell with this id.
    int IndexOfDrawCell(int uid) const;

    std::vector<SpritePtr> sprites;

protected:
    void BuildMesh(UiMesh& mesh) override;

private:
    std::vector<DrawCell> drawInfo;
};

}  // namespace tyrsk
