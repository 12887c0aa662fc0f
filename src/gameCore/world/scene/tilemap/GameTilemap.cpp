#include "gameCore/world/scene/tilemap/GameTilemap.h"

#include <algorithm>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/render/Collider.h"
#include "engine/scene/Node.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/world/scene/LayerHelper.h"
#include "gameCore/world/scene/tilemap/GameTilemapBlockDraw.h"

namespace tyrsk {
namespace {

constexpr float kGroundThickness = 0.01f;
constexpr std::string_view kSeedPrefix = "seed";
constexpr std::string_view kBuildAreaPrefix = "BuildStartPos";

/// Limits a cell's coordinate to 16 bits, like the size of a map. So a far point stays outside the map, and sums of
/// cells cannot overflow.
int32_t ToCell(double cells) {
    return ToInt<int16_t>(cells);
}

int32_t BuildAreaType(std::string name) {
    for (size_t at = 0; (at = name.find(kBuildAreaPrefix, at)) != name.npos;) name.erase(at, kBuildAreaPrefix.size());
    if (const std::optional<int32_t> type = TryParseInt(name)) return *type;
    throw FormatError("\"" + name + "\" is not the type of a build area");
}

}  // namespace

GameTilemap* GameTilemap::CreateTilemap(std::span<const uint8_t> bytes) {
    return CreateTilemap(FromBytes(bytes));
}

GameTilemap* GameTilemap::CreateTilemap(TilemapFile file) {
    auto* tilemap = Node::Create("Tilemap")->Add<GameTilemap>();
    static_cast<TilemapFile&>(*tilemap) = std::move(file);
    tilemap->dynamicBlockData.resize(tilemap->CellCount());
    try {
        for (const TilemapObjectData& object : tilemap->waypointObjects) {
            if (object.objectName.starts_with(kSeedPrefix)) {
                GridRect patch = tilemap->CellsOf(object);
                patch.y -= patch.height;
                tilemap->ChangeFlags(patch, MAP_BLOCK_PLANT, true);
            } else if (object.objectName.starts_with(kBuildAreaPrefix)) {
                tilemap->AddBuildArea(object);
            }
        }
    } catch (...) {
        tilemap->GetNode()->Destroy();
        throw;
    }
    return tilemap;
}

GridRect GameTilemap::CellsOf(const TilemapObjectData& object) const {
    const auto tile = static_cast<float>(tileWidth);
    return {ToCell(std::floor(object.x / tile)), ToCell(std::floor(object.y / tile)), ToCell(object.w / tile),
            ToCell(object.h / tile)};
}

void GameTilemap::AddBuildArea(const TilemapObjectData& object) {
    if (!buildArea.emplace(BuildAreaType(object.objectName), CellsOf(object)).second) {
        Logger::Warn("TileMapData Contains the same BuildArea by type, Please Check!");
    }
}

void GameTilemap::Init() {
    GetNode()->SetLayer(LayerHelper::groundLayerValue);
    tileSize = static_cast<float>(tileWidth) * kTilemapUnit;
    tileSize_reciprocal = 1 / tileSize;
    tileSize_half = tileSize * 0.5f;
    mapWidth = static_cast<float>(colsCount) * tileSize;
    mapHeight = static_cast<float>(rowsCount) * tileSize;
    horizontalWeight = verticalWeight = tileSize;
    diagonalWeight = std::sqrt(2 * tileSize * tileSize);
    directionWeight = {verticalWeight, diagonalWeight, horizontalWeight, diagonalWeight,
                       verticalWeight, diagonalWeight, horizontalWeight, diagonalWeight};

    if (GetNode()->Get<BoxCollider>()) return;
    auto* ground = GetNode()->Add<BoxCollider>();
    ground->size = {mapWidth, kGroundThickness, mapHeight};
    ground->center = {mapWidth / 2, 0, mapHeight / 2};
}

void GameTilemap::SetIgnoreBlock(uint8_t value, bool bAdd) {
    mapIgnoreState = bAdd ? mapIgnoreState | value : mapIgnoreState & ~value;
}

void GameTilemap::TryEnableGridDraw() {
    const int32_t level = GAMECFG::Instance().debugShowMapGrid;
    if (auto* draw = GetNode()->Get<GameTilemapBlockDraw>()) {
        draw->SetEnabled(level > 0);
    } else if (level > 0) {
        GetNode()->Add<GameTilemapBlockDraw>()->Init(*this, level);
    }
}

GridCoord GameTilemap::GetGridCoord(float px, float pz) const {
    return {ToCell(std::floor(px * tileSize_reciprocal)), ToCell(std::floor(pz * tileSize_reciprocal))};
}

GridCoord GameTilemap::GetGridCoordByGridIndex(int32_t index) const {
    return colsCount > 0 ? GridCoord{index % colsCount, index / colsCount} : GridCoord{};
}

Vec3 GameTilemap::GetGridCenterPositionByGridCoord(int32_t col, int32_t row) const {
    return {tileSize * static_cast<float>(col) + tileSize_half, 0, tileSize * static_cast<float>(row) + tileSize_half};
}

Vec3 GameTilemap::GetGridCenterPositionByGridCoord(GridCoord cell) const {
    return GetGridCenterPositionByGridCoord(cell.x, cell.y);
}

Vec3 GameTilemap::GetGridCenterPositionByGridCoord(GridCoord cell, int32_t w, int32_t h) const {
    const Vec2 centre = tileSize * Vec2(cell.x, cell.y) + tileSize_half * Vec2(w, h);
    return {centre.x, kGroundThickness, centre.y};
}

Vec3 GameTilemap::GetGridCenterPositionByGridIndex(int32_t index) const {
    return GetGridCenterPositionByGridCoord(GetGridCoordByGridIndex(index));
}

Vec3 GameTilemap::GetGridCenterPosition(float px, float pz) const {
    return GetGridCenterPositionByGridCoord(GetGridCoord(px, pz));
}

GridCoord GameTilemap::GetLeftBottomGridCoord(const Vec3& centre, int32_t w, int32_t h) const {
    const auto first = [&](double middle, double count) {
        return ToCell((middle - tileSize * count * 0.5) * tileSize_reciprocal);
    };
    return {first(centre.x, w), first(centre.z, h)};
}

GridCoord GameTilemap::GetNeighboringGridCoord(GridCoord cell, CDirection d) {
    const auto index = static_cast<size_t>(d);
    return index < std::size(kGridSteps) ? cell + kGridSteps[index] : cell;
}

int32_t GameTilemap::GetNeighboringGridIndex(int32_t index, CDirection d) const {
    if (d == CDirection::None) return index;
    const GridCoord cell = GetNeighboringGridCoord(GetGridCoordByGridIndex(index), d);
    return cell.x >= 0 && cell.x < colsCount ? GetGridIndex(cell) : -1;
}

CDirection GameTilemap::GetNeighboringGridDirection(GridCoord a, GridCoord b) {
    const GridCoord* step = std::ranges::find(kGridSteps, b - a);
    return step == std::end(kGridSteps) ? CDirection::None : static_cast<CDirection>(step - kGridSteps);
}

CDirection GameTilemap::GetGridToGridDirection(GridCoord s, GridCoord e) {
    const GridCoord d = e - s;
    if (d.x != 0 && d.y != 0 && d.x != d.y && d.x != -d.y) return CDirection::None;
    return GetNeighboringGridDirection({}, {std::clamp(d.x, -1, 1), std::clamp(d.y, -1, 1)});
}

int32_t GameTilemap::GetGridOutline(GridCoord cell, std::span<Vec3> corners) const {
    constexpr int32_t kCorners = 4;
    if (corners.size() < kCorners) return 0;
    const Vec3 centre = GetGridCenterPositionByGridCoord(cell);
    const float h = tileSize_half;
    std::ranges::copy(
        std::array{centre + Vec3(-h, 0, -h), centre + Vec3(-h, 0, h), centre + Vec3(h, 0, h), centre + Vec3(h, 0, -h)},
        corners.begin());
    return kCorners;
}

}  // namespace tyrsk
