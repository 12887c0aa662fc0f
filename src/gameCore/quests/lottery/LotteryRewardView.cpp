#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/data/LastDraw.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/lottery/Lottery.h"

namespace tyrsk {

class LotteryRewardItem : public Component {
public:
    void Init(int32_t itemId, int32_t num) {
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

/// What a draw has won. Opens with the items' ids, as a std::vector<int32_t>.
class LotteryRewardView : public GameView {
    DECLARED(LotteryRewardView);

    bool OnBeforeOpen(const Any& param) override {
        if (const auto* itemIds = param.TryAs<std::vector<int32_t>>()) LoadItems(*itemIds);
        return true;
    }

    void LoadItems(const std::vector<int32_t>& itemIds) {
        itemRoot->DestroyChildren();
        for (const int32_t itemId : itemIds)
            itemTemplate->Clone(itemRoot.Get())->Require<LotteryRewardItem>()->Init(itemId, 1);
    }

    void OnClickBtnAgain() {
        const int32_t pool = LastDraw::Instance().lotteryPoolID;
        const bool isOfTheLamp = pool == 3 || pool == 4;
        if (isOfTheLamp) NetManager::Send(lottery::C2S_SelectLottery{pool, Cache().CheckLotteryFree(pool - 1)});
    }

    Ref<Node> itemRoot, itemTemplate;
};

COMPONENT(LotteryRewardView, GameView) {
    FIELD(itemRoot, itemTemplate);
    HANDLER(OnClickBtnAgain);
}

}  // namespace tyrsk
