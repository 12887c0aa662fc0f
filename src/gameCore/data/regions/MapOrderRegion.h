#pragma once

#include <cstdint>
#include <memory>

#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

struct NET_SIS_goto_new_map;

/// The last two messages that sent the player to a map (`NET_SIS_goto_new_map`).
class MapOrderRegion {
public:
    void SetGoToNewMapData(const NET_SIS_goto_new_map& data);
    /// Null before the first message.
    std::shared_ptr<NET_SIS_goto_new_map> GoToNewMapData() const { return goToNewMapData; }
    std::shared_ptr<NET_SIS_goto_new_map> PreGoToNewMapData() const { return preGoToNewMapData; }
    int32_t PlayerMapId() const;

private:
    std::shared_ptr<NET_SIS_goto_new_map> preGoToNewMapData;
    std::shared_ptr<NET_SIS_goto_new_map> goToNewMapData;
};

}  // namespace tyrsk
