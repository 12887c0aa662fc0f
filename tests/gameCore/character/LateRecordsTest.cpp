// Tests windows that open before the client has received the records that they show.

#include "Zevrin.CoreModule/Format.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameProtocal/tyrsk/UnitInfo.h"
#include "gameProtocal/tyrsk/dulm/Life.h"
#include "gameProtocal/tyrsk/lottery/Lottery.h"
#include "gameProtocal/tyrsk/pet/Pet.h"
#include "gameProtocal/tyrsk/skill/Skill.h"
#include "support/game/FamilyTest.h"

namespace tyrsk {
namespace {

using LateRecordsTest = support::FamilyTest;

TEST_F(LateRecordsTest, ANewDiscipleIsShownWhenItsRecordArrives) {
    Receive(lottery::S2C_InitLotterySync{{{}}});
    for (const int32_t drawn : {50, 51}) {
        const bool isLate = drawn == 51;
        Receive(lottery::S2C_SelectLottery{.nId = 1, .dwHeroId = drawn});
        if (isLate) {
            WaitFor("LotteryRoleView/请稍候…");
            EXPECT_FALSE(Sees("放逐"));
        }
        Receive(pet::NET_SIS_add_pet{
            {.byCreateType = pet::tagPetInfo::EHCT_Lottery, .baseRole = Member(drawn, "楚晚晴", 1)}});
        WaitFor("LotteryRoleView/楚晚晴");
        EXPECT_TRUE(Sees("放逐"));
        Receive(NET_SIS_change_role_level{.dw_role_id = drawn, .nLevel = 2});
        Step();
        EXPECT_TRUE(Sees("LotteryRoleView/练气二层"));
        Click("收下");
        WaitUntilGone("LotteryRoleView");
    }
}

TEST_F(LateRecordsTest, ABreakthroughShowsTheNewRealmWhenItArrives) {
    const auto realm = [](int32_t level) {
        return "BreakThrougSuccessView/" + config::RoleLevelUp::Find(level)->lvDes;
    };
    Receive(dulm::S2C_StartBreakLevelProb{.dwRoleId = kHusband});
    WaitFor(realm(10));
    Receive(NET_SIS_change_role_level{.dw_role_id = kHusband, .nLevel = 11});
    Step();
    EXPECT_TRUE(Sees(realm(11)));
}

TEST_F(LateRecordsTest, TheLibraryShowsActivatedBooks) {
    OpenView("LibraryView");
    Receive(skill::S2C_InitSkillStore{{1022001}});
    Step();
    EXPECT_TRUE(Sees("LibraryView/已激活"));
}

TEST_F(LateRecordsTest, TheReportsOfALoginAndOfADeathShowLateRecords) {
    Receive(dulm::S2C_ShowRoleOfflineInfo{400, {{.dwRoleId = 50, .nExp = 300, .nLevel = 2, .szName = "楚晚晴"}}});
    WaitFor("BiGuanView");
    BaseRoleSync disciple = Member(50, "楚晚晴", 2);
    disciple.nCurLevelExp = config::RoleLevelUp::Find(2)->exp / 2;
    Receive(S2C_UpdateBaseRoleSync{disciple});
    Step();
    EXPECT_TRUE(SeesText("（50.00%）"));

    Receive(dulm::S2C_RoleDeadRecord{.byDeadType = Constants::EADT_Life});
    WaitFor("DeathView");
    Receive(NET_SIS_other_att_change{kPlayerId, Constants::ERA_Merit, 130});
    Step();
    EXPECT_TRUE(SeesText("现有功德130点"));
}

}  // namespace
}  // namespace tyrsk
