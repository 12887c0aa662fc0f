#pragma once

#include "gameProtocal/tyrsk/Scene.h"
#include "gameProtocal/tyrsk/dulm/Home.h"
#include "support/game/WorldTest.h"

namespace support {

/// A WorldTest whose player is at kYard on the home map, which has no buildings yet.
class HomeLandTest : public WorldTest {
public:
    static constexpr int32_t kHome = 1170;
    static constexpr engine::Vec3 kYard{18.25f, 0, 11.75f};
    // Each of these buildings covers three by three cells.
    static constexpr int32_t kField = 3001, kFurnace = 4001, kSeat = 8001;

    HomeLandTest() {
        auto order = Order(kHome, kYard);
        order.byHomeModel = 1;
        EnterMap(order);
    }

    static tyrsk::dulm::BuildData Building(int32_t id, int32_t typeId, const engine::Vec3& at) {
        return {.buildId = id, .forceId = kPlayerId, .typeId = typeId, .x = at.x, .z = at.z};
    }
    static void Build(const tyrsk::dulm::BuildData& data) { Receive(tyrsk::dulm::S2C_UpdateBuildData{data}); }
};

}  // namespace support
