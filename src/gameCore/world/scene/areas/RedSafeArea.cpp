#include "gameCore/world/scene/areas/RedSafeArea.h"

#include "gameProtocal/tyrsk/map/Map.h"

namespace tyrsk {

RedSafeArea RedSafeArea::Create(const map::NET_S2C_tvt_map_center_pos& data) {
    return {{data.fPosX, data.fPosZ}, data.fRadius, data.fSpeed, data.fMinRadius};
}

}  // namespace tyrsk
