/*
 * Draws the player's walking path over the map picture, writes the coordinates of the goal and of
 * the pointer, and turns a click into a walk. OnPicture converts from the world to the picture and
 * MapPointAt converts back, both with coordinateScale, which SceneMapView sets. UpdateShow empties
 * the collected mesh, adds the path and the end sprite, and marks the mesh dirty, after which
 * BuildMesh hands over what was collected.
 */
#include "gameCore/world/scene/mapviews/SceneMapPathDrawer.h"

#include <cmath>
#include <ranges>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/assets/AssetValue.h"
#include "engine/input/Input.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/states/PlayerMoveTo.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {
namespace {

std::string CoordinateText(float x, float z) {
    return Format("({0},{1})", ToInt(x), ToInt(z));
}

}  // namespace

COMPONENT(SceneMapPathDrawer, Graphic) {
    FIELD(pathPointSprite, pathEndSprite, pathEndCoordinateText);
    OPTIONAL(mouseCoordinateText);
}

void SceneMapPathDrawer::UpdateShow(CPlayerEntity* pa) {
    // Clearing comes before the early returns, so the old path disappears when the player stops
    // walking.
    ClearDraw();
    bool isCurrent = false;
    const auto* walk = pa->TryGetState<PlayerMoveToGrid>(PlayerStateCode::moveTo, isCurrent);
    const Ref<GameTilemap>& grid = GameScene::Current()->TileMap;
    if (!isCurrent || !walk || !grid || walk->WayPoints().empty()) return pathEndCoordinateText->SetText("");

    if (!pathPointSprite || !pathEndSprite) return;
    const Color32 tint = Color32::From(GetColor());
    // OnPicture counts from the lower left corner, but the drawing methods count from the centre.
    // On a picture 400 wide, x = 100 becomes -200 + 100 = -100.
    const Vec2 origin = -LocalRect().Size() / 2.0f;
    Vec2 reached = origin + OnPicture(pa->Position());
    // The way points are read from the back, so the last one in the list is the one joined to the
    // player.
    for (const GridCoord cell : walk->WayPoints() | std::views::reverse) {
        const Vec2 next = origin + OnPicture(grid->GetGridCenterPositionByGridCoord(cell));
        // The exchange passes the previous point as the end and keeps `next` for the following
        // segment. Each segment thus starts at its far point, and the start cap of the sprite lies
        // there.
        DrawPath(*pathPointSprite, next, std::exchange(reached, next), tint, false);
    }
    const Vec3 goal = grid->GetGridCenterPositionByGridCoord(walk->TargetGrid());
    Draw(*pathEndSprite, origin + OnPicture(goal), tint);
    pathEndCoordinateText->SetText(CoordinateText(goal.x, goal.z));
    pathEndCoordinateText->GetBox()->SetAnchoredPosition(OnPicture(goal));
    EndDraw();
}

void SceneMapPathDrawer::ClearDraw() {
    // The mesh is marked dirty only if it held something, so repeated updates without a path do
    // not ask for a new mesh.
    if (!drawn.IsEmpty()) EndDraw();
    BegainDraw();
}

void SceneMapPathDrawer::Draw(const Sprite& sprite, Vec2 p, Color32 tint) {
    const Vec2 centre = LocalRect().Center() + p, half = sprite.Size() / 2.0f;
    drawn.UseTexture(&sprite.GetTexture());
    drawn.AddQuad(Rect::FromMinMax(centre - half, centre + half), tint, sprite.InnerUv());
}

// Builds a strip of vertex pairs across the line. The columns at `start` and `end` share the
// middle u, so the part between them is stretched. With u from 0 to 1, the columns have u = 0,
// 0.5, 0.5 and, with the trailer, 1. The caps reach half a sprite width beyond the two points.
void SceneMapPathDrawer::DrawPath(const Sprite& sprite, Vec2 start, Vec2 end, Color32 tint, bool bDrawEndTrailer) {
    const float angle = std::atan2(end.y - start.y, end.x - start.x);
    const Vec2 along = RotateVector2({sprite.Size().x / 2, 0}, angle);
    const Vec2 across = RotateVector2({0, sprite.Size().y / 2}, angle);
    const UvRect& uv = sprite.InnerUv();
    const auto addColumn = [&](Vec2 point, float u) {
        drawn.AddVertex(LocalRect().Center() + point - across, tint, {u, uv.bottom});
        drawn.AddVertex(LocalRect().Center() + point + across, tint, {u, uv.top});
    };

    drawn.UseTexture(&sprite.GetTexture());
    const uint32_t first = drawn.VertexCount();
    addColumn(start - along, uv.left);
    for (const Vec2 point : {start, end}) addColumn(point, (uv.left + uv.right) / 2);
    if (bDrawEndTrailer) addColumn(end + along, uv.right);
    // Starts at `first` because earlier segments are in the same mesh. Three columns give 6
    // vertices and 4 triangles, four columns give 8 and 6.
    for (uint32_t n = first; n + 2 < drawn.VertexCount(); ++n) drawn.AddTriangle(n, n + 1, n + 2);
}

void SceneMapPathDrawer::DrawPathPoints(Vec2 start, Vec2 end, float step) {
    // Written as a negation so that NaN is rejected too. A step of 0 would never end the loop.
    if (!(step > 0) || !pathPointSprite) return;
    // A step of 0.25 gives five dots, at 0, 0.25, 0.5, 0.75 and 1. A step of 0.4 gives three, and
    // none at the end of the line.
    for (float n = 0; n * step <= 1; ++n)
        Draw(*pathPointSprite, glm::mix(start, end, n * step), Color32::From(GetColor()));
}

Vec2 SceneMapPathDrawer::RotateVector2(Vec2 v, float delta) {
    return v * std::cos(delta) + Vec2(-v.y, v.x) * std::sin(delta);
}

// The inverse of OnPicture, so coordinateScale must not be 0. At scale 2, a pointer 60 units right
// of the left edge gives world x = 30.
Vec2 SceneMapPathDrawer::MapPointAt(Vec2 screenPoint) const {
    return (GetBox()->ScreenToLocal(screenPoint) - LocalRect().Min()) / coordinateScale;
}

void SceneMapPathDrawer::UpdateMouseCoordinateText() {
    if (!mouseCoordinateText) return;
    const Vec2 point = MapPointAt(Input::MousePosition());
    const bool isOver = GetBox()->ContainsScreenPoint(Input::MousePosition());
    mouseCoordinateText->SetText(isOver ? CoordinateText(point.x, point.y) : "");
}

void SceneMapPathDrawer::OnPointerClick(const PointerEvent& event) {
    constexpr float kSearchDistance = 5, kTipSeconds = 3;
    CPlayerEntity* player = GameScene::CurrentPlayer();
    if (!player || !GetBox()->ContainsScreenPoint(event.position)) return;

    const Vec2 point = MapPointAt(event.position);
    Vec3 ground{};
    // The picture has no height, so the search starts at y = 0. The player walks to the point that
    // the search found, not to the raw click.
    if (!GameScene::Current()->SamplePosition({point.x, 0, point.y}, ground, kSearchDistance)) {
        return Tip::Show(StringConfig::GetValue("E_Client_507"), kTipSeconds);
    }
    player->WalkToChosenPoint(ground);
}

}  // namespace tyrsk
