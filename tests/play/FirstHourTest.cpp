// Plays a new player's first session from start to end, only by clicks and typing. The test reads the server's state,
// but never changes it.

#include <gmock/gmock.h>

#include "engine/text/RichText.h"
#include "engine/ui/InputField.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "support/game/ItemSteps.h"
#include "support/game/LoginSteps.h"
#include "support/game/PlayTest.h"
#include "support/game/QuestSteps.h"
#include "support/game/RoleSteps.h"
#include "support/game/WorldTest.h"

namespace {

using namespace support;
using namespace tyrsk;
using testing::HasSubstr;

constexpr char kAccount[] = "tingyu";
constexpr int32_t kWoodSword = 9000001, kSteelSword = 9000002, kFrostSword = 9000003, kHerbLeaves = 10105;

class FirstHourTest : public PlayTest {
protected:
    void RegisterAndFoundAFamily() {
        CloseNotices(*this);
        Click("注册账号");
        Register(*this, kAccount, "secret", "secret");
        Click(WaitFor("ServerListView/青云山"));
        FoundFamily(*this, "上官", "听雨");
        WaitForMap(*this, WorldTest::kVillage);
    }

    /// The reward of the third quest is the sword. For the fourth quest the player must pick up fangs from the ground.
    void DoTheFirstQuests() {
        const sandbox::Role& role = LeaderOf(*this, kAccount);
        TalkTo(*this, WorldTest::kElder);
        Choose(*this, "[主] 初入仙途");
        Choose(*this, "接受任务");
        FollowUntil(*this, role, "初入仙途", "完成任务");
        for (const char* title : {"村外狼踪", "除狼患", "獠牙入药"}) {
            FollowUntil(*this, role, title, "接受任务");
            FollowUntil(*this, role, title, "完成任务");
        }
        WaitUntil("the next quest is offered", [&] { return SeesText("回村复命"); });
    }

    /// Gathers three herbs, with one press of the key beside each. The player picks up their leaves on the way to the
    /// next herb.
    void GatherHerbs() {
        const sandbox::Role& role = LeaderOf(*this, kAccount);
        FollowUntil(*this, role, "采凝露草", "接受任务");
        WaitForMap(*this, WorldTest::kWilds);
        Key(KeyCode::F);
        EXPECT_TRUE(SeesText(StringConfig::GetValue("E_SkillCast_7"))) << "the herbs are still out of reach";
        ClickQuest(*this, "采凝露草");
        for (int herbs = 1; herbs <= 3; ++herbs) {
            WaitFor("operateSkill", 20);
            Advance(0.5f);  // a button that has just appeared ignores its key
            Key(KeyCode::F);
            WaitUntil(
                "the herb is in the bag", [&] { return Held(Constants::EICT_Bag, kHerbLeaves) >= herbs; }, 20);
        }
        FollowUntil(*this, role, "采凝露草", "完成任务");
    }

    /// The player must not die. After a revival in the village, a click on the quest would have no effect.
    void DoTheLastQuests() {
        const sandbox::Role& role = LeaderOf(*this, kAccount);
        FollowUntil(*this, role, "回村复命", "接受任务");
        FollowUntil(*this, role, "回村复命", "完成任务");
        GatherHerbs();
        FollowUntil(*this, role, "苍狼之王", "接受任务");
        FollowUntil(*this, role, "苍狼之王", "完成任务");
        WaitUntil("the last reward is in the bag", [] { return Held(Constants::EICT_Bag, kFrostSword) == 1; });
        SavePicture("play-last-reward");
    }

    void CompareAndEquipTheSword() {
        ClickThrough(*this, "btnBag");
        InspectItem(*this, kSteelSword);
        EXPECT_THAT(TextOf("ItemTooltip"), HasSubstr("青锋剑"));
        EXPECT_THAT(TextOf("ItemCompareBox"), HasSubstr("木剑"));
        SavePicture("play-first-hour");
        Click("ItemTooltip/穿戴");
        WaitUntil("the old sword is in the bag", [] { return Held(Constants::EICT_Bag, kWoodSword) == 1; });
        ClickThrough(*this, "BagView/btnClose");
    }

    /// Shows the sword in the world channel, and returns the id of the link to it.
    std::string ShowTheSwordToTheWorld() {
        ClickThrough(*this, "playerHead/portrait");
        ClickThrough(*this, "equipPage/weapon");
        ClickThrough(*this, "ItemTooltip/展示");
        RichText line;
        line.Parse(Get<InputField>("ChatView/input")->Text());
        Click("channelSelect");
        Click("channelSelect/popup/世界");
        Click("ChatView/发送");
        Click(WaitFor("GameCostConfirmBox/确定"));
        ClickThrough(*this, "ChatView/btnClose");
        ClickThrough(*this, "RoleInfoView/btnClose");
        return line.links.at(0).id;
    }

    static int32_t Held(int32_t container, int32_t itemId) {
        return Cache<ItemRegion>().GetTotalItemNumByTmplId(container, itemId);
    }
};

TEST_F(FirstHourTest, PlaysFromTheRegistrationToTheNextLogin) {
    RegisterAndFoundAFamily();
    DoTheFirstQuests();
    CompareAndEquipTheSword();
    {
        Player other(*this);
        EnterGame(other, "su");
        other.Click("chatStrip");
        FinishLoading(other);
        const std::string link = ShowTheSwordToTheWorld();
        other.ClickLink(other.WaitFor("ChatView/上官听雨: [青锋剑] "), link);
        EXPECT_THAT(other.TextOf("ItemTooltip"), HasSubstr("青锋剑"));
    }

    OpenSettings(*this, "系统");
    Click("隐藏其他玩家");
    const int32_t level = Cache<RoleRegion>().playerRoleLevel();
    EXPECT_GT(level, 1);
    LogOut(*this);

    EnterGame(*this, kAccount);
    EXPECT_EQ(WorldTest::World().SceneMapId, WorldTest::kWilds);
    EXPECT_THAT(TextOf("playerHead"), HasSubstr("上官听雨"));
    EXPECT_EQ(Cache<RoleRegion>().playerRoleLevel(), level);
    EXPECT_THAT(TextOf("questPanel"), HasSubstr("回村复命"));
    EXPECT_EQ(Held(Constants::EICT_Equip, kSteelSword), 1);
    EXPECT_EQ(Held(Constants::EICT_Bag, kWoodSword), 1);
    EXPECT_TRUE(PlayerSetting::Instance().hideOtherPlayer);
    DoTheLastQuests();
}

}  // namespace
