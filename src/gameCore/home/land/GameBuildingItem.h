#pragma once

#include "gameConfigs/tables/BuildingInfo.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/world/entity/BuildingUnit.h"

namespace tyrsk {

class GameBuilding;
class GameBuildingNode;

/// A building on the home map, or the shadow of whatever is being placed.
class GameBuildingItem : public BuildingUnit {
public:
    /// The shadow hovers over its footprint, by this share of the footprint's depth.
    static constexpr float kShadowRaise = 0.3f;

    /// Comes before InitData.
    void InitComponent(GameBuildingNode* node);
    /// A placed building. Its `typeId` must be in BuildingInfo.
    void InitData(const DataPool::BuildPtr& data);
    /// The shadow.
    void InitData(const config::BuildingInfo& info, const Vec3& pos, int32_t produceId);
    void UpdatePosition(const Vec3& pos);
    void UpdateBuilding();

    const config::BuildingInfo& BuildingInfo() const { return buildingingInfo; }
    const DataPool::BuildPtr& BuildData() const { return buildingData; }
    /// False for a seed and a formation.
    bool IsBuilding() const { return buildingingInfo.id >= DataPool::kGradesPerKind; }

    void OnClicked(const PointerEvent& event, const Vec3& point) override;
    void OnDrag(const PointerEvent& event) override;
    void OnGroundPointDown(const PointerEvent& event, const Vec3& point) override;

private:
    void Become(const config::BuildingInfo& info, const Vec3& pos);
    /// False when that look is loaded or loading already.
    bool LoadShowObject(int32_t buildResId);
    bool OnLoadFinish(Node* go, int32_t buildResId);
    void DestoryShowObject();
    void OpenWindow();

    DataPool::BuildPtr buildingData;
    /// A copy, as the catalogue makes up those of seeds and formations.
    config::BuildingInfo buildingingInfo;
    Ref<GameBuildingNode> buildingNode;
    Ref<GameBuilding> building;
    int32_t showObjectId = 0;
};

}  // namespace tyrsk
