#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameConfigs/tables/MonthReward.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/quests/arena/ArenaStanding.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"

namespace tyrsk {

class ArenaRankItem : public ArenaStanding {
    DECLARED(ArenaRankItem);

    void OnItemSourceChanged() override {
        const auto* role = Item<jjc::tagJJCTargetRoleInfo>();
        if (!role) return;
        ShowStanding(*role);
        txt_level->SetText(Format("Lv.{0}", role->nLevel));
        const auto* reward = config::MonthReward::Find(ItemIndex() + 1);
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

/// Opens with the rank list, of which it shows the places that have a monthly reward.
class ArenaRanklistView : public GameView {
    DECLARED(ArenaRanklistView);

    bool OnBeforeOpen(const Any& param) override {
        const auto* roleInfo = ParamAs<std::vector<jjc::tagJJCTargetRoleInfo>>(param);
        if (!roleInfo) return false;
        mRankList->SetItems(
            std::span(*roleInfo).first(std::min(roleInfo->size(), config::MonthReward::configs().size())));
        return true;
    }

    Ref<CustomListView> mRankList;
};

COMPONENT(ArenaRanklistView, GameView) {
    FIELD(mRankList);
}

}  // namespace tyrsk
