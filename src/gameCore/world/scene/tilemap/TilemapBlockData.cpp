/*
 * Loads a map's cells from its archive and keeps the results in two caches, one by block data id
 * and one by island id. The two do not share entries, so one map can be loaded once for each.
 * LoadBlockData goes past both and builds a new object.
 */
#include "gameCore/world/scene/tilemap/TilemapBlockData.h"

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/assets/Archive.h"
#include "gameBase/archives/ABManager.h"

namespace tyrsk {
namespace {

using Cache = std::map<int32_t, TilemapBlockData::Ptr>;

struct BlockDataCaches : Singleton<BlockDataCaches> {
    Cache byId, byIsland;
};

// After the first call for a key, blockDataId is ignored. Callers with the same key share one
// object, so dynamic blocks set through one pointer show up for the others.
TilemapBlockData::Ptr Cached(Cache& cache, int32_t key, int32_t blockDataId) {
    if (!cache.contains(key)) cache.emplace(key, TilemapBlockData::LoadBlockData(blockDataId));
    return cache.at(key);
}

}  // namespace

TilemapBlockData::Ptr TilemapBlockData::GetBlockData(int32_t blockDataId) {
    return Cached(BlockDataCaches::Instance().byId, blockDataId, blockDataId);
}

TilemapBlockData::Ptr TilemapBlockData::GetBlockDataByIslandId(int32_t islandId, int32_t blockDataId) {
    return Cached(BlockDataCaches::Instance().byIsland, islandId, blockDataId);
}

TilemapBlockData::Ptr TilemapBlockData::LoadBlockData(int32_t blockDataId) {
    const std::string name = std::to_string(blockDataId);
    const auto archive = ABManager::Instance().Load("tilemapdata/" + name);
    const auto file = archive ? archive->Load<TextAsset>(name) : nullptr;
    if (!file) return nullptr;
    return std::make_shared<OrthogonalBlockData>(OrthogonalBlockData::CreateTilemap(file->Bytes()));
}

}  // namespace tyrsk
