#include <gmock/gmock.h>

#include <algorithm>

#include "engine/ui/Box.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameConfigs/tables/Template.h"
#include "gameCore/world/scene/VisualFieldEntity.h"
#include "gameCore/world/scene/cameras/SVRCamera.h"
#include "support/game/HudTest.h"

namespace {

using namespace support;
using namespace tyrsk;

std::vector<Vec3> ReachableFrom(const Vec3& start) {
    const GameTilemap& grid = WorldTest::Grid();
    std::vector<GridCoord> cells;
    std::vector<bool> seen(grid.CellCount());
    const auto visit = [&](GridCoord cell) {
        if (grid.IsBlock(cell) || seen[grid.GetGridIndex(cell)]) return;
        seen[grid.GetGridIndex(cell)] = true;
        cells.push_back(cell);
    };
    visit(grid.GetGridCoord(start));
    for (size_t i = 0; i < cells.size(); ++i) {
        const auto [x, y] = cells[i];
        for (const GridCoord next : {GridCoord{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}}) visit(next);
    }
    std::vector<Vec3> points;
    for (const GridCoord cell : cells) points.push_back(grid.GetGridCenterPositionByGridCoord(cell));
    return points;
}

/// Returns the part of the screen that the player covers when standing at `point`.
Rect FigureAt(const Vec3& point) {
    constexpr Vec3 kLeftFoot{-0.35f, 0, 0}, kRightEar{0.35f, 0, 1};
    GameScene& world = WorldTest::World();
    world.LookAtPoint->Trans->SetLocalPosition(point);
    world.SceneCamera->UpdateByTarget();
    return Rect::FromMinMax(WorldTest::OnScreen(point + kLeftFoot), WorldTest::OnScreen(point + kRightEar));
}

bool IsNear(const std::vector<Vec3>& reachable, const Vec2& place) {
    constexpr float kSteps = 1.5f;
    return std::ranges::any_of(
        reachable, [&](const Vec3& point) { return glm::distance(Vec2(point.x, point.z), place) < kSteps; });
}

/// Returns the messages that send the player to each map, and to the home land in each of its layouts.
std::vector<NET_SIS_goto_new_map> Journeys() {
    std::vector<NET_SIS_goto_new_map> orders;
    for (const config::SceneTmpl& map : config::SceneTmpl::configs()) {
        orders.push_back(WorldTest::Order(map.id, {map.bornPosition.at(0), 0, map.bornPosition.at(2)}));
        if (map.SceneType != Constants::kSceneTypeHome) continue;
        for (const config::Template& layout : config::Template::configs()) {
            orders.push_back(orders.back());
            orders.back().byHomeModel = uint8_t(layout.id);
        }
    }
    return orders;
}

/// The camera stops at the edge of the map. There the player comes close to the edge of the screen, where the controls
/// are. One screen size is enough, because the HUD is scaled with the screen.
TEST_F(HudTest, OnEveryMapThePlayerReachesAllPlacesAndIsNeverBehindControls) {
    constexpr const char* kControls[] = {"playerHead",    "main/buttons", "SmallMap", "questPanel", "TeamSidePanel",
                                         "funcList/list", "normal/right", "stick",    "skillBar",   "chatStrip"};
    for (const NET_SIS_goto_new_map& order : Journeys()) {
        SCOPED_TRACE(testing::Message() << "map " << order.dwMapID << ", layout " << int(order.byHomeModel));
        EnterMap(order);
        const std::vector<Vec3> reachable = ReachableFrom({order.pos0, 0, order.pos2});
        for (const auto* places : {&Grid().waypointObjects, &Grid().triggerObjects}) {
            for (const TilemapObjectData& place : *places) {
                EXPECT_TRUE(IsNear(reachable, place.Centre())) << place.objectName << " " << place.Id;
            }
        }
        for (const auto& [kind, row] : Grid().buildArea) {
            const float first = float(row.x) * Grid().TileSize(), length = float(row.width) * Grid().TileSize();
            const float z = (float(row.y) + 0.5f) * Grid().TileSize();
            EXPECT_TRUE(IsNear(reachable, {first, z}) && IsNear(reachable, {first + length, z})) << "site " << kind;
        }
        std::vector<Rect> figures;
        for (const Vec3& point : reachable) figures.push_back(FigureAt(point));
        for (const char* name : kControls) {
            const Rect control = Get<Box>(name)->ScreenRect();
            EXPECT_TRUE(std::ranges::none_of(figures, [&](const Rect& figure) { return control.Overlaps(figure); }))
                << name;
        }
    }
}

}  // namespace
