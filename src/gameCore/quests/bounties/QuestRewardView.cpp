/*
 * Draws the bounty board and sends the player's requests to accept, complete or abandon a bounty.
 * Opening the window requests the board. The answer arrives in OnQuestUpdate(), which redraws the
 * offers and sets the time of the next request, and OnUpdate() compares that time with the clock
 * in every frame. The accepted bounty is read from the quest region, whose callbacks redraw the
 * player's part and the details. The buttons change no quest data themselves, so the display
 * follows only when a region notifies the window.
 */
#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/CustomListView.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameConfigs/tables/WantedQuestTmpl.h"
#include "gameCore/data/RealmName.h"
#include "gameCore/data/regions/DayCounterRegion.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/RewardQuestRegion.h"
#include "gameCore/items/ItemTmplImage.h"
#include "gameCore/quests/npc/NpcDialogView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/GameView.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/quest/Quest.h"
#include "gameProtocal/tyrsk/quest/RewardQuest.h"

namespace tyrsk {
namespace {

using config::QuestTmpl;
using config::WantedQuestTmpl;

/// The minimum number of seconds between two automatic requests. Without this limit, the client would send requests all
/// the time to a server that always answers that the day has ended.
constexpr double kRequestInterval = 60;

struct BountyReward {
    int32_t itemId, count;

    // The count is left out, so two rewards with the same item are the same entry even when their
    // counts differ.
    int32_t Identity() const { return itemId; }
};

// Shared by the reward list of each offer and by the item grid of the details, so both must be
// given `BountyReward` entries.
void BindingItem(Node* cell, int, const Any& item) {
    const auto& [itemId, count] = item.As<BountyReward>();
    cell->Require<ItemTmplImage>()->SetTmplAndNum(itemId, count);
}

}  // namespace

/// One offer on the bounty board.
class QuestRewardNode : public ScrollItemsViewItem {
    DECLARED(QuestRewardNode);

    void OnCreate() override { rewardsView->itemBinding = {this, BindingItem}; }

    void OnItemSourceChanged() override {
        const auto* offer = Item<quest::RewardQuestData>();
        const WantedQuestTmpl* questProto = offer ? WantedQuestTmpl::Find(offer->questId) : nullptr;
        if (!questProto) return;
        titleDesc->SetText(questProto->questText);
        signImage->SetState(questProto->Level);
        descText->SetText(questProto->questDes);
        textLevelLimit->SetText(RealmName(questProto->Accept_level));
        // Shows how many are left: with `needNum` 10 and `completeNum` 3 the text is "7/10份".
        numText->SetText(Format("{0}/{1}份", offer->needNum - offer->completeNum, offer->needNum));
        std::vector<BountyReward> rewards;
        // Item ids and counts are two parallel lists in the table. The shorter one sets the limit,
        // so three ids with two counts give two rewards and no read past the end.
        for (size_t i = 0; i < std::min(questProto->rewardItem.size(), questProto->rewardItemNum.size()); ++i)
            rewards.push_back({questProto->rewardItem[i], questProto->rewardItemNum[i]});
        rewardsView->SetItems(rewards);
    }

    void OnAcceptClicked() {
        if (const auto* offer = Item<quest::RewardQuestData>())
            NetManager::Send(quest::NET_SIC_Accept_Reward_Quest{offer->questId});
    }

    Ref<StateImage> signImage;
    Ref<Label> titleDesc, descText, numText, textLevelLimit;
    Ref<CustomListView> rewardsView;
};

COMPONENT(QuestRewardNode, ScrollItemsViewItem) {
    FIELD(signImage, titleDesc, descText, numText, textLevelLimit, rewardsView);
    HANDLER(OnAcceptClicked);
}

/// The bounty board: its offers, the player's accepted bounty, and the details of one bounty.
///
/// The accepted bounty is an entry of the quest list. That list may change before or after the board's own answer
/// arrives.
class QuestRewardView : public GameView,
                        public RewardQuestRegion::RewardQuestListener,
                        public QuestRegion::QuestListener {
    DECLARED(QuestRewardView);

    void OnCreate() override {
        ListenOnlyWhileShown();
        Cache<RewardQuestRegion>().AddRewardQuestListener(this);
        Cache<QuestRegion>().AddQuestListener(this);
        itemContent->itemBinding = {this, BindingItem};
    }

    void OnOpend() override {
        RequestBoard();
        // Draws the board that is already cached, if there is one, while the new request is on its
        // way.
        UpdateQuestList();
        questContent->ExpectItems();
        UpdateCurQuest();
    }

    void RequestBoard() {
        NetManager::Send(quest::NET_SIC_Update_Reward_Quest_List{});
        // Assumes no answer at first: a request that gets none is repeated after this interval. An
        // answer replaces the time in OnQuestUpdate().
        nextRequestTime = Time::RealPrecise() + kRequestInterval;
    }

    void OnUpdate() override {
        if (Time::RealPrecise() >= nextRequestTime) {
            RequestBoard();
            // Only an automatic request moves this limit. If one is sent at second 100, both times
            // become 160. An answer at second 101 with no time left would ask for a request at
            // 102, but the limit holds it back until 160. The request made on opening sets no
            // limit, so its answer may schedule an earlier one.
            earliestRequestTime = nextRequestTime;
        }
        // Refreshes the count in every frame, because the day's counters do not notify listeners.
        const int32_t total = GAMECFG::Instance().rewardQuestNum;
        // The counter holds the bounties used today, so a total of 10 and a counter of 3 show
        // "7/10".
        numText->SetText(Format(
            "{0}/{1}", total - Cache<DayCounterRegion>().GetDayClearData(Constants::ERDCT_Reward_Quest_Num), total));
    }

    void OnQuestUpdate() override {
        // Needs the region to have stored the board before it notifies its listeners.
        const int32_t restTime = Cache<RewardQuestRegion>().rewardQuest->restTime;
        timeText->SetLastTime(float(restTime));
        // One second more, because `restTime` is rounded down.
        nextRequestTime = std::max(earliestRequestTime, Time::RealPrecise() + restTime + 1);
        // The list must be refreshed before the details, because UpdateShowQuest() reads the
        // list's selection.
        UpdateQuestList();
        UpdateShowQuest();
    }
    void OnQuestDataInited() override { UpdateCurQuest(); }
    // Progress appears only in the player's own part, so the details need no refresh.
    void OnQuestProgressChanged(int16_t) override { UpdateCurQuest(); }
    // Accepting, deleting and completing share one reaction. The id is not needed, because both
    // updates read the accepted bounty afresh.
    void OnQuestAccept(int16_t questId) override { OnQuestDeleted(questId); }
    void OnQuestDeleted(int16_t) override {
        UpdateCurQuest();
        UpdateShowQuest();
    }
    void OnQuestCompleted(int16_t questId) override { OnQuestDeleted(questId); }

    void UpdateQuestList() {
        const auto board = Cache<RewardQuestRegion>().rewardQuest;
        questContent->SetItems(board ? board->data : std::vector<quest::RewardQuestData>());
    }

    void UpdateCurQuest() {
        const auto held = Cache<QuestRegion>().GetRewardQuest();
        myNode->SetActive(held != nullptr);
        noQuestNode->SetActive(!held);
        const WantedQuestTmpl* wanted = held ? WantedQuestTmpl::Find(held->u16QuestID) : nullptr;
        if (!wanted) return;
        mySignImage->SetState(wanted->Level);
        myDescText->SetText(wanted->questDes);
        myNumText->SetText(Format("{0}/{1}", held->n16CreatureNum[0], wanted->Charge));
        // A quest with an `openUi` counts as ready at any progress, because OnCompleteClicked()
        // can open that window for the player to hand something in. Otherwise the count decides:
        // with a `Charge` of 5, a count of 3 shows the button to go there, and a count of 5 shows
        // the one to complete.
        const bool ready = held->n16CreatureNum[0] >= wanted->Charge || !HeldQuest()->openUi.empty();
        gotoBtn->SetActive(!ready);
        completeBtn->SetActive(ready);
    }

    void UpdateShowQuest() {
        // The details follow a fixed priority: the selected offer, then the accepted bounty, then
        // the first offer on the board. It is also a handler of the layout, so it must work
        // without arguments from the current state alone.
        if (const auto* selected = questContent->SelectedItem<quest::RewardQuestData>())
            return ShowQuest(selected->questId);
        if (const QuestTmpl* held = HeldQuest()) return ShowQuest(held->id);
        const auto board = Cache<RewardQuestRegion>().rewardQuest;
        if (board && !board->data.empty()) ShowQuest(board->data.front().questId);
    }

    void ShowQuest(int32_t id) {
        showNode->SetActive(true);
        // The same id is looked up in two tables. This one gives the level and the description,
        // the other one the rewards, and each part is filled only if its table knows the id.
        if (const auto* wanted = WantedQuestTmpl::Find(id)) {
            showSignImage->SetState(wanted->Level);
            showDescText->SetText(wanted->questDes);
        }
        const QuestTmpl* tmpl = QuestTmpl::Find(id);
        if (!tmpl) return;
        showExpText->SetText(std::to_string(tmpl->rewardExp));
        showMoneyText->SetText(std::to_string(tmpl->rewardMoney));
        showDiamondText->SetText(std::to_string(tmpl->rew_yuanbao));
        showLevelText->SetText(std::to_string(tmpl->questLv));
        std::vector<BountyReward> rewards{{tmpl->rewardItem1, tmpl->rewardItemNum1},
                                          {tmpl->rewardItem2, tmpl->rewardItemNum2},
                                          {tmpl->rewardItem3, tmpl->rewardItemNum3},
                                          {tmpl->rewardItem4, tmpl->rewardItemNum4}};
        // The table has four fixed reward slots, and an id of 0 or less marks an unused one.
        // Removing these leaves no gaps in the grid: the ids 101, 0, 205, 0 give two cells.
        std::erase_if(rewards, [](const BountyReward& reward) { return reward.itemId <= 0; });
        itemContent->SetItems(rewards);
    }

    /// Returns null when the player has no bounty.
    static const QuestTmpl* HeldQuest() {
        const auto held = Cache<QuestRegion>().GetRewardQuest();
        return held ? QuestTmpl::Find(held->u16QuestID) : nullptr;
    }

    void OnGotoClicked() {
        CPlayerEntity* player = GameScene::CurrentPlayer();
        const QuestTmpl* held = HeldQuest();
        // Without a bounty or a player nobody would start walking, so the windows stay open.
        if (!held || !player) return;
        player->StartAutoQuest(held);
        // This window and the dialogue that opens it would cover the walking player.
        Close();
        GameUI::Close<NpcDialogView>();
    }

    void OnCompleteClicked() {
        const QuestTmpl* held = HeldQuest();
        if (!held) return;
        // A first pet id of 0 means that no pet is needed, just like an empty list. With
        // `needItem` 0 and `needPetId` {0}, the completion is sent at once.
        const bool needsChoice = held->needItem != 0 || (!held->needPetId.empty() && held->needPetId.front() != 0);
        // Adds the id after a colon, as the pickers need it as a text: "QuestSelectItemView" and
        // 812 give "QuestSelectItemView:812". The completion is not sent here in this case,
        // because the player has yet to choose.
        if (needsChoice && !held->openUi.empty()) return GameUI::Open(Format("{0}:{1}", held->openUi, held->id));
        NetManager::Send(quest::NET_SIC_Complete_Reward_Quest{.questId = int16_t(held->id)});
    }

    void OnAbandonClicked() {
        if (const QuestTmpl* held = HeldQuest())
            NetManager::Send(quest::NET_SIC_Abandon_Reward_Quest{int16_t(held->id)});
    }

    Ref<CustomListView> questContent;
    Ref<Countdown> timeText;
    Ref<Label> numText;
    /// When the open board is requested again, usually at the end of the day.
    double nextRequestTime = 0;
    /// `nextRequestTime` is never before this time.
    double earliestRequestTime = 0;

    Ref<Node> myNode, noQuestNode, gotoBtn, completeBtn;
    Ref<StateImage> mySignImage;
    Ref<Label> myDescText, myNumText;

    Ref<Node> showNode;
    Ref<StateImage> showSignImage;
    Ref<Label> showDescText, showExpText, showMoneyText, showDiamondText, showLevelText;
    Ref<CustomGridView> itemContent;
};

COMPONENT(QuestRewardView, GameView) {
    FIELD(questContent, timeText, numText);
    FIELD(myNode, noQuestNode, gotoBtn, completeBtn, mySignImage, myDescText, myNumText);
    FIELD(showNode, showSignImage, showDescText, showExpText, showMoneyText, showDiamondText, showLevelText,
          itemContent);
    HANDLER(UpdateShowQuest, OnGotoClicked, OnCompleteClicked, OnAbandonClicked);
}

}  // namespace tyrsk
