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

/// The full records of what other players' stalls offer, which the server sends when a stall is looked at. The newest
/// are kept.
class GameStallDetailDataCache : public zevrin::Singleton<GameStallDetailDataCache> {
public:
    void UpdateItemDetailDataCache(const NET_G2C_ROLE_UPDATE_CONTYPE_ITEM& data);
    void UpdatePetDetailDataCache(const NET_G2C_NEW_STALL_PET_LIST& data);

    /// The player's own bag items and pets come first. Null when nothing is known.
    std::shared_ptr<GameItemGrid> GetItemDetailData(int64_t itemId) const;
    std::shared_ptr<pet::tagPetInfo> GetPetDetailData(int32_t petId) const;

private:
    zevrin::OrderedMap<int64_t, std::shared_ptr<GameItemGrid>> itemDetailDataCache;
    zevrin::OrderedMap<int32_t, std::shared_ptr<pet::tagPetInfo>> petDetailDataCache;
};

}  // namespace tyrsk
