/*
 * Carries server messages about the arena, exploration and the lottery into the cached data, and
 * opens or closes the views that go with them. Arena results are announced by their code and,
 * where the message brings new values, then stored in ArenaRegion. Exploration entries go to
 * DataPool and lottery pools to LotteryRegion, and a refused selection in either ends before the
 * data is touched. The handlers keep no state of their own.
 */
#include "gameCore/character/disciples/LotteryRoleView.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/ArenaRegion.h"
#include "gameCore/data/regions/LotteryRegion.h"
#include "gameCore/quests/arena/ArenaRanklistView.h"
#include "gameCore/quests/arena/ChallengeResultView.h"
#include "gameCore/quests/lottery/LotteryRewardView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/GameScrollerTip.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/Explore.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"
#include "gameProtocal/tyrsk/lottery/Lottery.h"

namespace tyrsk::routes {

// The arena. All its result codes have a text, including 0

ROUTE(jjc::NET_G2C_SEND_JJC_INFO) {
    Cache<ArenaRegion>().UpdateArenaInfo(msg);
}
ROUTE(jjc::NET_G2C_REQUEST_JJC_CHANGE_ENEMY_RESULT) {
    ErrorTip("E_JJC", msg.dwResult);
}
ROUTE(jjc::NET_G2C_REQUEST_JJC_PK_RESULT) {
    ErrorTip("E_JJC", msg.dwResult);
}
ROUTE(jjc::NET_G2C_SEND_JJC_WIN_REWARD_INFO) {
    ChallengeResultView::Show(msg);
}

// Reads the packet itself, so a message that cannot be parsed gives the player a tip instead of no
// response. Both outcomes return kTaken.
ROUTE_PACKET(jjc::NET_G2C_SEND_JJC_RANK) {
    if (const auto msg = packet.TryGet<jjc::NET_G2C_SEND_JJC_RANK>()) {
        ArenaRanklistView::Show(msg->sInfo);
    } else {
        Tip::Show("排行榜获取失败");
    }
    return kTaken;
}

ROUTE(jjc::NET_G2C_REQUEST_JJC_ADD_PK_COUNT_RESULT) {
    ErrorTip("E_JJC", msg.dwResult);
    Cache<ArenaRegion>().UpdatePKCount(msg);
}

ROUTE(jjc::NET_G2C_REQUEST_JJC_POWER_UP_RESULT) {
    ErrorTip("E_JJC", msg.dwResult);
    Cache<ArenaRegion>().UpdateArenaAwaken(msg);
}

ROUTE(jjc::NET_G2C_REQUEST_JJC_RESET_PK_CD_RESULT) {
    ErrorTip("E_JJC", msg.dwResult);
    Cache<ArenaRegion>().UpdateChallengeRefresh(msg);
}

// Exploration

ROUTE(NET_S2C_InitExploreReward) {
    DataPool::Instance().SetExplore(msg);
}

ROUTE(NET_S2C_UpdateExploreReward) {
    // Without the IsViewOpened test, an update that arrives while the view is on screen would open
    // it again.
    if (const auto ui = GameUI::Instance(); ui && !ui->IsViewOpened("ExploreView")) ui->OpenView("ExploreView");
    DataPool::Instance().AddOrUpdateExploreInfo(msg.sInfo);
}

ROUTE(NET_S2C_SelectExplore) {
    constexpr int32_t kFight = 2;
    if (RefusedAboveZero("E_Error", msg.nError)) return;
    // The message brings a single entry but the store takes a list, hence the vector of one.
    DataPool::Instance().AddOrUpdateExploreInfo(std::vector{msg.sINfo});
    const auto ui = GameUI::Instance();
    if (!ui || msg.nType != kFight) return;
    ui->CloseView("ExploreView");
    if (ui->scrollerTip) ui->scrollerTip->Show("挑战开始，击杀怪物完成挑战！");
}

ON(NewEntry) {
    DataPool::Instance().ClearExploreCache();
}

// The lottery

ROUTE(lottery::S2C_InitLotterySync) {
    Cache<LotteryRegion>().InitLotteryDatas(msg.sData);
}

ROUTE(lottery::S2C_SelectLottery) {
    // Runs before the refusal test, so the reward view is told about a refused draw too.
    LotteryRewardView::OnDrawn();
    if (RefusedAboveZero("E_Error", msg.nError)) return;
    Cache<LotteryRegion>().UpdateLotteryData(msg.nId, msg.sData);
    // The item takes precedence: if both ids are set, only the item is shown. If both are 0, the
    // pool is updated and nothing opens.
    if (msg.dwItemId != 0) {
        LotteryRewardView::SetLotteryPoolID(msg.nId);
        LotteryRewardView::Show(std::vector<int32_t>{msg.dwItemId});
    } else if (msg.dwHeroId != 0) {
        LotteryRoleView::Show(msg.dwHeroId);
    }
}

}  // namespace tyrsk::routes
