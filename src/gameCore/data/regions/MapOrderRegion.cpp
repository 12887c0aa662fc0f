/*
 * Keeps the newest map message and the one before it; the map id is 0 until one arrives.
 */
#include "gameCore/data/regions/MapOrderRegion.h"

#include "gameProtocal/tyrsk/Scene.h"

namespace tyrsk {

void MapOrderRegion::SetGoToNewMapData(const NET_SIS_goto_new_map& data) {
    // Copied first, so a failed allocation leaves both pointers unchanged.
    auto order = std::make_shared<NET_SIS_goto_new_map>(data);
    preGoToNewMapData = std::move(goToNewMapData);
    goToNewMapData = std::move(order);
}

int32_t MapOrderRegion::PlayerMapId() const {
    return goToNewMapData ? goToNewMapData->dwMapID : 0;
}

}  // namespace tyrsk
