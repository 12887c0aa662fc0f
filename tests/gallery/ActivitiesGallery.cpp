#include "gallery/Gallery.h"
#include "gameProtocal/tyrsk/lottery/Lottery.h"
#include "gameProtocal/tyrsk/quest/RewardQuest.h"
#include "support/game/ActivitiesTest.h"
#include "support/game/FamilyTest.h"

namespace {

using namespace tyrsk;
using support::ActivitiesTest;

GALLERY_WITH(ActivitiesTest, QuestRewardView) {
    OpenView("QuestRewardView");
    Step(2);
    Picture("empty");
    Receive(quest::NET_SIS_get_role_init_state_incomplete_quest{{{kWolfBounty, {2}}}});
    Receive(quest::NET_SIS_Accept_Reward_Quest{kWolfBounty});
    Receive(quest::NET_SIS_Update_Reward_Quest_List{
        7384, {{1901, 4, 10}, {1902, 0, 10}, {1903, 9, 10}, {1904, 1, 10}, {1905, 0, 10}}});
    Step(2);
    Click("仙门求才");
}

GALLERY_WITH(ActivitiesTest, QuestSelectItemView) {
    Gain(kPill, 1);
    OpenView("QuestSelectItemView", std::to_string(kPillBounty));
}

GALLERY_WITH(support::FamilyTest, QuestSelectPetView) {
    OpenView("QuestSelectPetView", "1904");
}

GALLERY_WITH(ActivitiesTest, TutorialFinger) {
    Ui().DisableQuestPanel();
    Ui().EnableGuidePanel();
    Receive(quest::NET_SIS_accept_quest{kTutorialQuest});
    Advance(0.5f);
}

GALLERY_WITH(ActivitiesTest, TutorialStoryDialog) {
    Receive(quest::NET_SIS_complete_quest{kTutorialQuest});
    Picture("first");
    Click("下一页");
    Picture("second");
    Click("下一页");
}

GALLERY(HelpView) {
    OpenView("HelpView");
}

GALLERY_WITH(ActivitiesTest, ArenaView) {
    OpenView("ArenaView");
    Receive(ArenaState(65));
    Picture("opponents");
    Click("战报");
}

GALLERY_WITH(ActivitiesTest, ArenaRanklistView) {
    std::vector<jjc::tagJJCTargetRoleInfo> ranks;
    for (int32_t rank = 1; rank <= 12; ++rank) {
        ranks.push_back(ArenaState().sInfo[rank % 3]);
        ranks.back().nRank = rank;
    }
    OpenView("ArenaRanklistView", ranks);
}

GALLERY_WITH(ActivitiesTest, ChallengeResultView) {
    Receive(ArenaState());
    Receive(jjc::NET_G2C_SEND_JJC_WIN_REWARD_INFO{true, 200, 40, 5, 18, 6});
    Picture("win");
    Receive(jjc::NET_G2C_SEND_JJC_WIN_REWARD_INFO{false, 50, 10});
}

GALLERY_WITH(ActivitiesTest, LotteryRewardView) {
    Receive(lottery::S2C_SelectLottery{.nId = 4, .dwItemId = kFrostSword});
}

GALLERY_WITH(ActivitiesTest, ExploreView) {
    Receive(FirstLayer());
    OpenView("ExploreView");
    Picture("map");
    Click("落难货郎");
}

}  // namespace
