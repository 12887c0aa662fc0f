#pragma once

#include <optional>
#include <set>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/tilemap/GridCoord.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/regions/ForceRegion.h"

namespace config {
struct BuildingInfo;
}

namespace engine {
class Camera;
class MeshRenderer;
}  // namespace engine

namespace tyrsk {

class BuildingUnit;
class GameBuildingItem;
class GameTilemap;

/// The building layer of a map. On a home map it shows the home's buildings and blocks the cells below them. On any map
/// it shows the shadow of what the player is placing, and sends the requests when the player confirms.
class GameBuildingNode : public Component, public DataPool::IBuildDataListener, public ForceRegion::IForceDataListener {
public:
    // BuildingInfo ids that stand for an item of the bag
    static constexpr int32_t kBuildingSpellMatrix = 998;
    static constexpr int32_t kBuildingSeed = 999;

    /// Null outside a map.
    static GameBuildingNode* Current();

    void Init();
    GameTilemap& Tilemap() const;
    /// Returns null when this layer does not show the building.
    GameBuildingItem* GetBuildingItem(int32_t id) const;

    // The shadow: the preview of what the player is placing

    /// Shows the shadow with its lower left cell at `worldPos`. `produceId` is the crop of a seed, else -1.
    GameBuildingItem* ShowShadowBuilding(const config::BuildingInfo& info, const Vec3& worldPos, int32_t produceId);
    void HideShadowBuilding();
    /// Moves the shadow to the cell under the pointer, raised by `raise` times its depth. Its batch shrinks to one
    /// footprint.
    void DragShadow(BuildingUnit& shadow, Vec2 screenPoint, float raise);
    /// Stretches the shadow into a batch: several footprints side by side, to place several buildings at once.
    void SetExtendOffset(const Vec3& offset);
    void ConfirmSet();
    /// Moves the build mode's buttons to the current screen position of the shadow, the preview of the building.
    void UpdateOperateUI();
    void DrawGrid(GridCoord g, int32_t w, int32_t h) { DrawGrid(g, g + GridCoord{w - 1, h - 1}); }

    // Moving a building

    /// Hides the building, frees its cells and shows the shadow in its place.
    void EditBuilding(const dulm::BuildData& data);
    void EndEditing();
    bool IsEditBuilding() const { return curBuilding != nullptr; }
    /// The building that is being moved, or null.
    GameBuildingItem* EditedBuilding() const { return curBuilding.Get(); }

    void CreateBuild(int32_t typeID, const Vec3& p);
    void RequestChangeBuildPos(int32_t buildId, const Vec3& p);
    void RequestRemoveBuild(int32_t buildId);

    /// Returns the origin when the point is not on the ground.
    Vec3 ScreenPointToWorldPoint(Vec2 screenPoint) const;
    Vec2 WorldPointToScreenPoint(const Vec3& position) const;

private:
    /// If the player is a guest here, shows a tip with the host's name.
    void GreetGuest() const;
    struct Footprint {
        Vec3 centre;
        int32_t width, height;
    };

    void OnCreate() override;
    void OnLateUpdate() override;
    void OnInited(const dulm::ForceData& data) override;
    void OnUpdated(const dulm::ForceData&) override {}
    void OnUpdated(const DataPool::BuildPtr& data, bool isAdd) override;
    void OnChangePosition(const DataPool::BuildPtr& data) override;
    void OnRemoved(const DataPool::BuildPtr& data) override;

    void InitGrid();
    GameBuildingItem* CreateUnit(int32_t id, int32_t state);
    void AddOrUpdateBuilding(const DataPool::BuildPtr& data);
    void ChangeBuildPosition(const DataPool::BuildPtr& data);
    void DeleteBuildingItem(const dulm::BuildData& data);
    void RefreshBlocks();

    Vec3 CentreAt(GridCoord g, const BuildingUnit& unit, float raise = 0) const;
    void RenderBlockGrid();
    void DrawGrid(GridCoord lb, GridCoord rt);
    void SetGrid(GridCoord g);
    void ClearGrid();

    bool IsTaken(GridCoord g) const;
    void PlaceBatch();
    void SetPlant(const Vec3& centre);
    void SetSpellMatrix(const Vec3& centre) { UseStackAt(centre, 1); }
    /// Places `count` items of the bag's stack from which the shadow was made. Does nothing when the stack has left the
    /// bag.
    void UseStackAt(const Vec3& centre, int32_t count);

    Ref<GameTilemap> gameTilemap;
    Ref<Camera> transCamera;
    MeshRenderer* meshRenderer = nullptr;
    std::vector<Ref<GameBuildingItem>> buildingItems;
    /// The footprints that RefreshBlocks last marked on the walk grid.
    std::vector<Footprint> blocked;
    Ref<GameBuildingItem> curShadowBuilding;
    /// The placed building that is being moved.
    Ref<GameBuildingItem> curBuilding;
    /// The cells that the grid shows, column by column.
    std::set<GridCoord> cache_list;
    Vec3 extendOffset{};
    /// The shadow's position on the screen in the last frame.
    Vec2 shadowOnScreen{};
};

}  // namespace tyrsk
