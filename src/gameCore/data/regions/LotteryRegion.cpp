/*
 * Stores the draws, replaces single ones as updates arrive, and works out from the role level and
 * the free times whether each building shows its red dot. Ids in messages start at 1 and indices
 * at 0, so id 3 is index 2, the first draw of the second building.
 */
#include "gameCore/data/regions/LotteryRegion.h"

#include "Zevrin.CoreModule/Logger.h"
#include "gameBase/net/ServerTime.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/lottery/Lottery.h"

namespace tyrsk {
namespace {

constexpr int32_t kRedPointLevel = 2;

}  // namespace

bool LotteryRegion::HasLotterySlot(int index) const {
    return lotteryDatas && index >= 0 && index < std::ssize(*lotteryDatas);
}

bool LotteryRegion::CheckLotteryFree(int index) const {
    return HasLotterySlot(index) &&
           ServerTime::Instance().TimeLeft((*lotteryDatas)[index].dwFreeTime).TotalSeconds() <= 0;
}

void LotteryRegion::InitLotteryDatas(const std::vector<lottery::LotterySync>& slots) {
    // A new vector, so a pointer handed out earlier keeps the old list. UpdateLotteryData, in
    // contrast, writes into the shared one.
    lotteryDatas = std::make_shared<std::vector<lottery::LotterySync>>(slots);
    lotteryListeners.NotifyInOrder(&LotteryListener::OnDatasInit);
}

void LotteryRegion::UpdateLotteryData(int32_t nID, const lottery::LotterySync& data) {
    if (!HasLotterySlot(nID - 1)) return Logger::Warn("There is no draw {0}", nID);
    (*lotteryDatas)[nID - 1] = data;
    lotteryListeners.NotifyInOrder(&LotteryListener::OnUpdateData, nID, data);
    RefreshRedPoint();
}

void LotteryRegion::RefreshRedPoint() const {
    CheckShengXianTaiRedPoint();
    CheckHunDunShenDengRedPoint();
}

void LotteryRegion::CheckLotteryRedPoint(std::string_view key, int firstSlot) const {
    if (!lotteryDatas) return;
    // One free draw of the two is enough, once the role has reached the level.
    const bool on = Cache<RoleRegion>().playerRoleLevel() >= kRedPointLevel &&
                    (CheckLotteryFree(firstSlot) || CheckLotteryFree(firstSlot + 1));
    Raise(RedpointChanged{std::string(key), on});
}

}  // namespace tyrsk
