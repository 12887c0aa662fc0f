#include "gameCore/world/scene/tilemap/GameTilemap.h"

#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/assets/Archive.h"
#include "gameBase/archives/ABManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/world/scene/tilemap/TilemapBlockData.h"
#include "support/engine/EngineTest.h"
#include "support/game/GameTest.h"
#include "support/game/MakeGrid.h"

namespace tyrsk {
namespace {

using support::MakeGrid;
using Route = std::vector<GridCoord>;

GameTilemap& Grid(TilemapFile file) {
    GameTilemap* grid = GameTilemap::CreateTilemap(std::move(file));
    grid->Init();
    return *grid;
}

using GameTilemapTest = support::EngineTest;

TEST_F(GameTilemapTest, ConvertsBetweenPointsCellsAndDirections) {
    const GameTilemap& grid = Grid(MakeGrid({"....", "....", "...."}));
    EXPECT_EQ(grid.GetGridCenterPosition(0.74f, 1.2f), Vec3(0.75f, 0, 1.25f));
    EXPECT_EQ(grid.GetGridCoord(-0.1f, 0), (GridCoord{-1, 0}));
    EXPECT_EQ(grid.GetLeftBottomGridCoord({1, 0, 1}, 2, 2), (GridCoord{1, 1}));
    EXPECT_EQ(grid.GetGridToGridDirection({}, {2, 1}), CDirection::None);
    EXPECT_EQ(grid.GetGridToGridDirection({}, {-3, -3}), CDirection::DownLeft);
    EXPECT_TRUE(grid.IsBlock(grid.GetNeighboringGridIndex(3, CDirection::Right)));
}

TEST_F(GameTilemapTest, IgnoringWallsDoesNotAllowLeavingTheMap) {
    GameTilemap& grid = Grid(MakeGrid({".#.", "..."}));
    grid.ChangeDynamicBlockValue({0, 0, 1}, 2, 2, GameTilemap::MAP_BLOCK_MOVE | GameTilemap::MAP_BLOCK_PLANT, true);
    EXPECT_TRUE(grid.IsBlock(0, 1));
    EXPECT_FALSE(grid.IsBlock(2, 0));

    grid.SetIgnoreBlock(GameTilemap::MAP_IGNORE_WALK, true);
    EXPECT_FALSE(grid.IsBlock(1, 0) || grid.IsBlock(0, 1));
    EXPECT_TRUE(grid.IsBlock(0, -1) && grid.IsBlock(3, 0));

    grid.SetIgnoreBlock(GameTilemap::MAP_IGNORE_WALK, false);
    grid.ChangeDynamicBlockValue({0.2f, 0, 0.7f}, GameTilemap::MAP_BLOCK_MOVE, false);
    EXPECT_TRUE(grid.IsBlock(1, 0) && !grid.IsBlock(0, 1) && grid.IsExistPlant(0, 1));
}

TEST_F(GameTilemapTest, ObjectsMarkPlantingPatchesAndBuildAreas) {
    TilemapFile file = MakeGrid(8, 8, [](int32_t, int32_t) { return false; });
    for (const char* name : {"seedling", "BuildStartPos3"})
        file.waypointObjects.push_back({0, 0, name, "", 150, 300, 100, 100});
    const GameTilemap& grid = Grid(file);
    for (int32_t i = 0; i < grid.CellCount(); ++i) {
        EXPECT_EQ(grid.IsExistPlant(i), (i % 8 == 3 || i % 8 == 4) && (i / 8 == 4 || i / 8 == 5)) << i;
    }
    EXPECT_EQ(grid.buildArea.at(3), (GridRect{3, 6, 2, 2}));

    file.waypointObjects[1].objectName += "x";
    EXPECT_THROW(Grid(file), FormatError);
}

TEST_F(GameTilemapTest, FindsWallsAndFreeCells) {
    const GameTilemap& grid = Grid(MakeGrid({"....###", "....###", "....##."}));
    GridCoord hit;
    EXPECT_EQ(grid.Raycast({}, CDirection::Right, -1, hit), 2);
    EXPECT_EQ(hit, (GridCoord{4, 0}));
    EXPECT_EQ(grid.Raycast({}, CDirection::Right, 1.2f, hit), 1.2f);
    EXPECT_EQ(hit, (GridCoord{2, 0}));

    EXPECT_FALSE(grid.SamplePosition({5, 0}, 2, hit));
    EXPECT_TRUE(grid.SamplePosition({5, 0}, 3, hit));
    EXPECT_EQ(hit, (GridCoord{6, 2}));
    EXPECT_TRUE(grid.IsStraightThrough({}, {3, 2}));
    EXPECT_FALSE(grid.IsStraightThrough({}, {6, 2}));
}

TEST_F(GameTilemapTest, APointFarOutsideTheMapIsFoundByNoSearch) {
    const GameTilemap& grid = Grid(MakeGrid({"...", "..."}));
    for (const float far : {-3e38f, 3e38f}) {
        const GridCoord cell = grid.GetGridCoord(far, -far);
        GridCoord hit;
        std::vector<GridCoord> route;
        EXPECT_FALSE(grid.SamplePosition(cell, 100, hit));
        EXPECT_FALSE(grid.FindPath({1, 1}, cell, route));
        EXPECT_FALSE(grid.IsStraightThrough({1, 1}, cell));
    }
}

TEST_F(GameTilemapTest, FindPathHandlesBlockedEndsAndTooLargeMaps) {
    GameTilemap& grid = Grid(MakeGrid({"..#.##."}));
    const auto find = [&](GridCoord start, GridCoord end) {
        Route route{{9, 9}};
        const bool found = grid.FindPath(start, end, route);
        EXPECT_EQ(found, !route.empty());
        return route;
    };
    EXPECT_EQ(find({0, 0}, {2, 0}), (Route{{3, 0}}));
    EXPECT_EQ(find({0, 0}, {4, 0}), Route{});
    EXPECT_EQ(find({2, 0}, {0, 0}), (Route{{0, 0}, {1, 0}})) << "out of what has come to stand on the walker";
    EXPECT_EQ(find({0, 0}, {6, 0}), Route{});
    grid.SetIgnoreBlock(GameTilemap::MAP_IGNORE_FLY, true);
    EXPECT_EQ(find({0, 0}, {6, 0}), (Route{{6, 0}, {1, 0}}));
    GAMECFG::Instance().findPathMaxWidth = GAMECFG::Instance().findPathMaxHeight = 2;
    EXPECT_EQ(find({0, 0}, {6, 0}), Route{});
}

TEST_F(GameTilemapTest, AUnitCanWalkOutOfANewBuilding) {
    const GameTilemap& grid = Grid(MakeGrid({".......", "######.", "######.", "######.", "#######"}));
    Route route;
    ASSERT_TRUE(grid.FindPath({1, 2}, {6, 3}, route));
    EXPECT_EQ(route.front(), (GridCoord{6, 3}));
    EXPECT_EQ(route.at(route.size() - 2), (GridCoord{1, 0})) << "straight to the nearest free cell";
}

TEST(OrthogonalBlockDataTest, FindsSpaceForABuilding) {
    // A map of 3 × 2 cells. The last cell of the first row is blocked. The data ends before the map's objects, which
    // are not needed here.
    auto data = OrthogonalBlockData::CreateTilemap(std::vector<uint8_t>{3, 0, 2, 0, 100, 100, 0b100, 0});
    data.SetDynamicBlockValue({0.5f, 1.5f}, 1, 1, 1);
    EXPECT_EQ(data.GetNoBlockList(), (std::vector{0, 1, 4, 5}));
    EXPECT_FALSE(data.IsAreaExistBlock({1.5f, 1}, 1, 2));
    EXPECT_TRUE(data.IsAreaExistBlock({1, 1}, 2, 2));
}

using PackedMapsTest = support::GameTest;

TEST_F(PackedMapsTest, EveryPlaceCanBeWalkedToAndNobodyWalksOffTheMap) {
    for (const config::SceneTmpl& scene : config::SceneTmpl::configs()) {
        SCOPED_TRACE(scene.id);
        const auto file =
            ABManager::Instance().Load("tilemapdata/" + scene.sceneAsset)->Load<TextAsset>(scene.sceneAsset);
        const GameTilemap& grid = Grid(TilemapFile::FromBytes(file->Bytes()));
        EXPECT_EQ(TilemapBlockData::GetBlockData(scene.id)->blockData, grid.blockData);

        const GridCoord birth = grid.GetGridCoord(scene.bornPosition.at(0), scene.bornPosition.at(2));
        for (const auto& objects : {grid.waypointObjects, grid.triggerObjects}) {
            for (const TilemapObjectData& object : objects) {
                const GridCoord cell = grid.GetGridCoord(object.Centre().x, object.Centre().y);
                Route route;
                EXPECT_TRUE(!grid.IsBlock(cell) && grid.FindPath(birth, cell, route))
                    << object.objectName << " " << object.x;
            }
        }
        for (int32_t col = 0; col < grid.colsCount; ++col) {
            EXPECT_TRUE(grid.IsBlock(col, 0) && grid.IsBlock(col, grid.rowsCount - 1));
        }
        for (int32_t row = 0; row < grid.rowsCount; ++row) {
            EXPECT_TRUE(grid.IsBlock(0, row) && grid.IsBlock(grid.colsCount - 1, row));
        }
    }
}

}  // namespace
}  // namespace tyrsk
