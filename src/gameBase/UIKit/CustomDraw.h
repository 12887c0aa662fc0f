#pragma once

#include <vector>

#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Many small sprites in one mesh, such as the marks of a map. The cell added first lies on top.
class CustomDraw : public Graphic {
public:
    struct DrawCell {
        int uid = 0;
        int spriteIndex = 0;
        Vec2 offset{0};      ///< from the centre of the box
        float rotation = 0;  ///< degrees
    };

    /// False, with no change, when `spriteIndex` is outside `sprites`.
    bool AddOrUpdateDrawCell(int uid, int spriteIndex, Vec2 offset, float rotation);
    bool RemoveDrawCellByUid(int uid);
    void ClearAllDrawCells();
    /// -1 when there is none.
    int IndexOfDrawCell(int uid) const;

    std::vector<SpritePtr> sprites;

protected:
    void BuildMesh(UiMesh& mesh) override;

private:
    std::vector<DrawCell> drawInfo;
};

}  // namespace tyrsk
