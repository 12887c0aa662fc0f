#pragma once

#include "gameBase/tilemap/GridCoord.h"
#include "gameCore/world/entity/CEntity.h"

namespace tyrsk {

/// What the player puts on the grid of a map. It is not among the scene's units: the building layer keeps it.
class BuildingUnit : public CEntity {
public:
    static constexpr int32_t kShadow = 0;
    static constexpr int32_t kPlaced = 1;

    /// The shadow shows where something is about to go, and follows a drag.
    bool IsShadow() const { return State == kShadow; }
    void Show(bool show) { SetActive(show); }
    virtual void OnGroundPointDown(const PointerEvent&, const Vec3& /*point*/) {}

    int32_t Id = 0;
    /// In cells.
    int32_t Width = 1, Height = 1;
    int32_t State = kShadow;
    /// Of a shadow: its lower left cell, and its footprint in world units.
    GridCoord Coor;
    Vec2 Size{};
};

/// A map has been loaded and wants its BuildingListNode.
struct BuildingLayerWanted {
    GameScene& scene;
};

/// The player has tapped a unit that is no building.
struct UnitTapped {};

}  // namespace tyrsk
