/*
 * Keeps a list of cells, each found by its uid, and turns them into textured quads in one mesh.
 * Changes to the list only mark the mesh dirty, and BuildMesh later reads the whole list. Cells
 * refer to `sprites` by index, so the order of that list matters as long as cells exist.
 */
#include "gameBase/UIKit/CustomDraw.h"

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "gameBase/UIKit/VertexTools.h"

namespace tyrsk {

COMPONENT(CustomDraw, Graphic) {
    FIELD(sprites);
}

bool CustomDraw::AddOrUpdateDrawCell(int uid, int spriteIndex, Vec2 offset, float rotation) {
    if (spriteIndex < 0 || spriteIndex >= int(sprites.size())) return false;
    // An existing uid is overwritten in place and keeps its drawing order. A new one goes to the
    // end, below the others.
    const int index = IndexOfDrawCell(uid);
    (index < 0 ? drawInfo.emplace_back() : drawInfo[index]) = {uid, spriteIndex, offset, rotation};
    MarkMeshDirty();
    return true;
}

bool CustomDraw::RemoveDrawCellByUid(int uid) {
    const int index = IndexOfDrawCell(uid);
    if (index < 0) return false;
    drawInfo.erase(drawInfo.begin() + index);
    MarkMeshDirty();
    return true;
}

void CustomDraw::ClearAllDrawCells() {
    if (drawInfo.empty()) return;
    drawInfo.clear();
    MarkMeshDirty();
}

int CustomDraw::IndexOfDrawCell(int uid) const {
    int index = int(drawInfo.size()) - 1;
    while (index >= 0 && drawInfo[index].uid != uid) --index;
    return index;
}

void CustomDraw::BuildMesh(UiMesh& mesh) {
    const Vec2 center = LocalRect().Center();
    // Later quads cover earlier ones, so going backwards puts the first cell on top.
    for (auto cell = drawInfo.rbegin(); cell != drawInfo.rend(); ++cell) {
        // The index was checked when the cell was added, but `sprites` is public and may have
        // become shorter since.
        if (cell->spriteIndex >= int(sprites.size()) || !sprites[cell->spriteIndex]) continue;
        const Sprite& sprite = *sprites[cell->spriteIndex];
        const UvRect& uv = sprite.InnerUv();
        mesh.UseTexture(&sprite.GetTexture());
        VertexTools::AddQuad(mesh, center + cell->offset, sprite.Size() / 2.0f, GetColor(), {uv.left, uv.bottom},
                             {uv.right, uv.top}, cell->rotation);
    }
}

}  // namespace tyrsk
