/*
 * Shows the arena's rank list, with the monthly reward of each place beside the role that holds
 * it. Show hands the roles to GameUI as the view's parameter, and OnBeforeOpen cuts them to the
 * number of rewards before filling the list. The order of the roles matters, because a row finds
 * its reward by its position.
 */
#include "gameCore/quests/arena/ArenaRanklistView.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameConfigs/tables/MonthReward.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/quests/arena/ArenaStanding.h"
#include "gameCore/ui/GameUI.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"

namespace tyrsk {

class ArenaRankItem : public ArenaStanding {
    DECLARED(ArenaRankItem);

    void OnItemSourceChanged() override {
        const auto* role = Item<jjc::tagJJCTargetRoleInfo>();
        if (!role) return;
        ShowStanding(*role);
        txt_level->SetText(Format("Lv.{0}", role->nLevel));
        // Item indices start at 0 and reward ids at 1, so the first row looks up reward 1.
        const auto* reward = config::MonthReward::Find(ItemIndex() + 1);
        // Ids and amounts are parallel lists, and the shorter one sets the limit so that neither
        // is read past its end. With 3 ids, 2 amounts and 4 slots, two slots are filled and two
        // hidden.
        const size_t awards = reward ? std::min(reward->rewardId.size(), reward->rewardNum.size()) : 0;
        for (size_t i = 0; i < itemAwards.size(); ++i) {
            itemAwards[i]->SetActive(i < awards);
            if (i < awards) itemAwards[i]->SetTmplAndNum(reward->rewardId[i], reward->rewardNum[i]);
        }
    }

    Ref<Label> txt_level;
    std::vector<Ref<ItemTmplImage>> itemAwards;
};

COMPONENT(ArenaRankItem, ArenaStanding) {
    FIELD(txt_level, itemAwards);
}

COMPONENT(ArenaRanklistView, GameView) {
    FIELD(mRankList);
}

void ArenaRanklistView::Show(const std::vector<jjc::tagJJCTargetRoleInfo>& ranks) {
    GameUI::Open("ArenaRanklistView", ranks);
}

bool ArenaRanklistView::OnBeforeOpen(const Any& param) {
    const auto* roleInfo = ParamAs<std::vector<jjc::tagJJCTargetRoleInfo>>(param);
    if (!roleInfo) return false;
    // The minimum is required, because first() must not ask for more elements than the span has.
    mRankList->SetItems(std::span(*roleInfo).first(std::min(roleInfo->size(), config::MonthReward::configs().size())));
    return true;
}

}  // namespace tyrsk
