#include "gameCore/home/HomeLayout.h"

#include "Zevrin.CoreModule/Logger.h"
#include "engine/assets/Asset.h"
#include "engine/layout/LayoutTemplate.h"
#include "engine/scene/Node.h"
#include "gameBase/archives/ABManager.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/GameSceneLoader.h"
#include "gameCore/world/scene/mapviews/SceneMapView.h"
#include "gameCore/world/scene/mapviews/SmallMap.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {
namespace {

void SendBuildingsToAreas(GameTilemap& grid) {
    grid.Init();
    std::map<int32_t, HomeBuildArea> areas;
    for (const auto& [kind, area] : grid.buildArea) areas[kind] = {area.x, area.y, area.width};
    for (const BuildingCell& cell : ArrangeBuildings(areas)) {
        const Vec3 centre = grid.GetGridCenterPositionByGridCoord(cell.col, cell.row);
        NetManager::Send(dulm::C2S_BuildChangePos{.buildId = cell.buildId, .x = centre.x, .z = centre.z});
    }
}

/// Updates the maps and the scenery for a player who changes the layout at home, because the home map is not loaded
/// again.
void ShowLayoutAtHome(int32_t mapResource) {
    GameScene* scene = GameScene::Current();
    if (!scene || !scene->IsInHomeScene() || !Cache<TeamRegion>().IsSelefHomeLand()) return;
    const int32_t model = Cache<ForceRegion>().playerForceData()->byHomeModel;
    if (SmallMap* smallMap = SmallMap::Instance()) smallMap->InitSceneInfo(*scene->SceneTmpl, scene, model);
    if (auto* view = GameUI::Loaded<SceneMapView>()) view->InitSceneInfo(*scene->SceneTmpl, scene, model);
    const auto place = [model](const AssetRequest* request) {
        const auto scenery = request ? request->As<LayoutTemplate>() : nullptr;
        if (scenery && model == Cache<ForceRegion>().playerForceData()->byHomeModel)
            GameSceneLoader::PlaceHomeObject(*scenery);
    };
    ABManager::Instance().Load(Format("hometilemap/{0}", mapResource), ABLoadType::ObjectTemplate, scene, place);
}

}  // namespace

// Loads the new layout's walk grid, then requests to move the buildings to their cells in that layout.
ON(HomeLayoutChosen) {
    const int32_t mapResource = event.mapResource;
    ShowLayoutAtHome(mapResource);
    const std::string abName = Format("tilemapdata/{0}", mapResource);
    ABManager& archives = ABManager::Instance();
    archives.Load(abName, ABLoadType::TextResource, &archives, [=](const AssetRequest* request) {
        const auto file = request ? request->As<TextAsset>() : nullptr;
        if (!file) return;
        GameTilemap* grid = GameTilemap::CreateTilemap(file->Bytes());
        if (grid->buildArea.empty()) {
            Logger::Error("TileMapData {0} have not BuildArea config, Please Check!", mapResource);
        } else {
            SendBuildingsToAreas(*grid);
        }
        grid->GetNode()->Destroy();
        // If the player has chosen the same layout twice quickly, the first callback has already unloaded the archive.
        if (ABManager::Instance().TryGet(abName)) ABManager::Instance().UnloadAB(abName);
    });
}

std::vector<BuildingCell> ArrangeBuildings(const std::map<int32_t, HomeBuildArea>& areasByKind) {
    std::vector<BuildingCell> cells;
    std::map<int32_t, int32_t> placedByKind;
    for (const auto& [id, build] : DataPool::Instance().GetBuildMap()) {
        const auto* info = config::BuildingInfo::Find(build->typeId);
        const auto found = areasByKind.find(build->typeId / DataPool::kGradesPerKind);
        if (!info || found == areasByKind.end()) continue;

        const auto& [kind, area] = *found;
        const int32_t placed = placedByKind[kind]++;
        const int32_t perRow = info->width > 0 ? area.width / info->width : 0;
        const int32_t across = perRow > 0 ? placed % perRow : placed;
        const int32_t down = perRow > 0 ? placed / perRow : 0;
        cells.push_back({id, area.x + info->width * across, area.y - info->height * down});
    }
    return cells;
}

}  // namespace tyrsk
