#include "gameCore/data/regions/BrotherRegion.h"

#include "gameBase/tools/StringTools.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/RecordList.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/social/Brothers.h"

namespace tyrsk {

int BrotherRegion::FindBrotherIndex(int32_t roleId) const {
    return LastIndexOf(playerBrotherList, &social::SBrotherMemberSync::dwRoleId, roleId);
}

void BrotherRegion::InitPlayerBrotherList(const social::NET_S2C_SyncBrotherMemberList& data) {
    if (const auto att = Cache<RoleRegion>().PlayerRoleAttData()) att->byBrotherPos = data.byBrotherPos;
    playerBrotherList = std::make_shared<std::vector<social::SBrotherMemberSync>>(data.sInfo);
    BrotherListeners.Notify(&BrotherListener::OnBrotherListDataInited);
}

void BrotherRegion::TryRequestPlayerBrotherList() {
    if (!playerBrotherList) RequestRefreshPlayerBrotherList();
}

void BrotherRegion::RequestRefreshPlayerBrotherList() {
    RequestInitState(Constants::ERIT_Brother);
}

std::string BrotherRegion::GetOtherBrotherDesc(uint8_t brotherPos, uint8_t sex) const {
    const bool male = sex != 0;
    if (brotherPos == 0) return male ? "大哥" : "大姐";

    std::string rank;
    StringTools::AppendNumChinese(rank, static_cast<uint8_t>(brotherPos + 1));
    const auto att = Cache<RoleRegion>().PlayerRoleAttData();
    const uint8_t ownPos = att ? att->byBrotherPos : 0;
    if (brotherPos == ownPos) return "老" + rank;
    if (brotherPos > ownPos) return rank + (male ? "弟" : "妹");
    return rank + (male ? "哥" : "姐");
}

}  // namespace tyrsk
