#include "gameCore/world/scene/mapviews/SceneMapPathDrawer.h"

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
    ClearDraw();
    bool isCurrent = false;
    const auto* walk = pa->TryGetState<PlayerMoveToGrid>(PlayerStateCode::moveTo, isCurrent);
    const Ref<GameTilemap>& grid = GameScene::Current()->TileMap;
    if (!isCurrent || !walk || !grid || walk->WayPoints().empty()) return pathEndCoordinateText->SetText("");

    for (const GridCoord cell : walk->WayPoints())
        route.push_back(OnPicture(grid->GetGridCenterPositionByGridCoord(cell)));
    route.push_back(OnPicture(pa->Position()));
    const Vec3 goal = grid->GetGridCenterPositionByGridCoord(walk->TargetGrid());
    target = OnPicture(goal);
    pathEndCoordinateText->SetText(CoordinateText(goal.x, goal.z));
    pathEndCoordinateText->GetBox()->SetAnchoredPosition(target);
    MarkMeshDirty();
}

void SceneMapPathDrawer::ClearDraw() {
    if (!route.empty()) MarkMeshDirty();
    route.clear();
}

void SceneMapPathDrawer::BuildMesh(UiMesh& mesh) {
    if (route.empty() || !pathPointSprite || !pathEndSprite) return;
    const Vec2 origin = LocalRect().Min();
    mesh.UseTexture(&pathPointSprite->GetTexture());
    for (size_t i = 1; i < route.size(); ++i) DrawPath(mesh, origin + route[i - 1], origin + route[i]);
    const Vec2 half = pathEndSprite->Size() / 2.0f;
    mesh.AddSprite(*pathEndSprite, Rect::FromMinMax(origin + target - half, origin + target + half),
                   Color32::From(GetColor()));
}

/// The sprite's left half caps the start, and its middle column is stretched to the end.
void SceneMapPathDrawer::DrawPath(UiMesh& mesh, Vec2 start, Vec2 end) const {
    const Vec2 direction = Normalized(end - start), half = pathPointSprite->Size() / 2.0f;
    const Vec2 across = Vec2(-direction.y, direction.x) * half.y;
    const UvRect& uv = pathPointSprite->InnerUv();
    const float middle = (uv.left + uv.right) / 2;

    const uint32_t first = mesh.VertexCount();
    for (const auto& [point, u] : {std::pair(start - direction * half.x, uv.left), {start, middle}, {end, middle}}) {
        mesh.AddVertex(point - across, Color32::From(GetColor()), {u, uv.bottom});
        mesh.AddVertex(point + across, Color32::From(GetColor()), {u, uv.top});
    }
    for (uint32_t n = first; n + 2 < mesh.VertexCount(); ++n) mesh.AddTriangle(n, n + 1, n + 2);
}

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
    constexpr float kSearchDistance = 5, kStopDistance = 0.01f, kTipSeconds = 3;
    CPlayerEntity* player = GameScene::CurrentPlayer();
    if (!player || !GetBox()->ContainsScreenPoint(event.position)) return;

    const Vec2 point = MapPointAt(event.position);
    Vec3 ground{};
    if (!GameScene::Current()->SamplePosition({point.x, 0, point.y}, ground, kSearchDistance)) {
        return Tip::Show(StringConfig::GetValue("E_Client_507"), kTipSeconds);
    }
    player->StopLogicState();
    player->TryStartMoveTo(ground, kStopDistance);
}

}  // namespace tyrsk
