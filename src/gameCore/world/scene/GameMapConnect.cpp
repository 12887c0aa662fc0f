#include "gameCore/world/scene/GameMapConnect.h"

#include "gameBase/net/NetManager.h"
#include "gameProtocal/tyrsk/map/Map.h"

namespace tyrsk {
namespace {

constexpr float kRestSeconds = 3;
constexpr float kSamePlaceDistance = 1e-5f;

}  // namespace

GameMapConnect::GameMapConnect(const map::tag_map_trigger_info& record, int32_t mapId)
    : areaRect{record.boxPos[0] - record.boxSize[0] / 2, record.boxPos[2] - record.boxSize[2] / 2, record.boxSize[0],
               record.boxSize[2]},
      uid(record.dw_att_id),
      mapId(mapId),
      e_type(record.e_type),
      dst_map_id(record.dw_map_id),
      dst_way_point_id(record.dw_way_point_id),
      dst_quest_id(record.dw_quest_id) {}

bool GameMapConnect::TestCollision(const Vec3& position, float dt) {
    if (trigWaitTime > 0) {
        trigWaitTime -= dt;
        return false;
    }
    const Vec2 point{position.x, position.z};
    if (!areaRect.Contains(point) || glm::distance(point, preSendPlayerPos) < kSamePlaceDistance) return false;
    NetManager::Send(map::NET_SIC_role_map_trigger{.dwMapID = mapId, .dwTriggerID = uid});
    preSendPlayerPos = point;
    trigWaitTime = kRestSeconds;
    return true;
}

}  // namespace tyrsk
