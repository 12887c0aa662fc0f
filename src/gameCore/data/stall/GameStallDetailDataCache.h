#pragma once

#include <cstdint>
#include <memory>

#include "Zevrin.CoreModule/OrderedMap.h"
#include "Zevrin.CoreModule/Runtime.h"

namespace tyrsk {

class GameItemGrid;
struct NET_G2C_NEW_STALL_PET_LIST;
struct NET_G2C_ROLE_UPDATE_CONTYPE_ITEM;
namespace pet {
struct tagPetInfo;
}

/// The full records of the goods in other players' stalls. The server sends them when the player looks at a stall. Only
/// the newest are kept.
class GameStallDetailDataCache : public zevrin::Singleton<GameStallDetailDataCache> {
public:
    void UpdateItemDetailDataCache(const NET_G2C_ROLE_UPDATE_CONTYPE_ITEM& data);
    void UpdatePetDetailDataCache(const NET_G2C_NEW_STALL_PET_LIST& data);

    /// Looks among the player's own bag items or pets first, then here. Null when not found.
    std::shared_ptr<GameItemGrid> GetItemDetailData(int64_t itemId) const;
    std::shared_ptr<pet::tagPetInfo> GetPetDetailData(int32_t petId) const;

private:
    zevrin::OrderedMap<int64_t, std::shared_ptr<GameItemGrid>> itemDetailDataCache;
    zevrin::OrderedMap<int32_t, std::shared_ptr<pet::tagPetInfo>> petDetailDataCache;
};

}  // namespace tyrsk
