/*
 * Requests draws from a lottery pool and lists the items won, with a button for drawing again.
 * Draw starts a wait that OnDrawn ends with the same key. Show passes only the item ids, while the
 * pool's id travels through LastDraw. SetLotteryPoolID therefore has to run before the window
 * opens, since OnBeforeOpen decides by that id whether to show the button.
 */
#include "gameCore/quests/lottery/LotteryRewardView.h"

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/regions/LotteryRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/Waitting.h"
#include "gameProtocal/tyrsk/lottery/Lottery.h"

namespace tyrsk {
namespace {

constexpr char kWaitDraw[] = "#draw";

// Lives outside the view, because the id is set by a static method that needs no open window.
struct LastDraw : Singleton<LastDraw> {
    int32_t lotteryPoolID = 0;
};

}  // namespace

class LotteryRewardItem : public Component {
public:
    void Init(int32_t itemId, int32_t num) {
        // Set before the lookup, so an unknown item still shows its number.
        textNum->SetText(std::to_string(num));
        const auto* item = config::ItemTmpl::Find(itemId);
        if (!item) return;
        icon->SetIcon4(item->icon, item->tipsType, item->glow, 0);
        textName->SetText(item->name);
    }

private:
    DECLARED(LotteryRewardItem);
    Ref<IconImage> icon;
    Ref<Label> textName, textNum;
};

COMPONENT(LotteryRewardItem, Component) {
    FIELD(icon, textName, textNum);
}

COMPONENT(LotteryRewardView, GameView) {
    FIELD(itemRoot, itemTemplate, btnAgain);
    HANDLER(OnClickBtnAgain);
}

void LotteryRewardView::Show(const std::vector<int32_t>& itemIds) {
    GameUI::Open("LotteryRewardView", itemIds);
}

void LotteryRewardView::SetLotteryPoolID(int32_t id) {
    LastDraw::Instance().lotteryPoolID = id;
}

void LotteryRewardView::Draw(int32_t poolId, bool free) {
    // Waits only if the request was sent, as otherwise no answer would come to end the wait.
    if (NetManager::Send(lottery::C2S_SelectLottery{poolId, free})) Waitting::ForAnswer(kWaitDraw, {nullptr, [] {}});
}

void LotteryRewardView::OnDrawn() {
    Waitting::End(kWaitDraw);
}

bool LotteryRewardView::OnBeforeOpen(const Any& param) {
    if (const auto* itemIds = ParamAs<std::vector<int32_t>>(param)) LoadItems(*itemIds);
    const int32_t pool = LastDraw::Instance().lotteryPoolID;
    btnAgain->SetActive(pool == 3 || pool == 4);
    return true;
}

void LotteryRewardView::LoadItems(const std::vector<int32_t>& itemIds) {
    // Removes the rows of an earlier draw, which would otherwise stay above the new ones. Each id
    // then gets its own row with the number 1, so an item won twice appears twice.
    itemRoot->DestroyChildren();
    for (const int32_t itemId : itemIds)
        itemTemplate->Clone(itemRoot.Get())->Require<LotteryRewardItem>()->Init(itemId, 1);
}

void LotteryRewardView::OnClickBtnAgain() {
    const int32_t pool = LastDraw::Instance().lotteryPoolID;
    // CheckLotteryFree counts from 0 and pools from 1, so pool 3 is checked as 2. The check runs
    // on each click, since an earlier draw may have used up the free one.
    Draw(pool, Cache<LotteryRegion>().CheckLotteryFree(pool - 1));
}

}  // namespace tyrsk
