#include "gameConfigs/StringConfig.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/UnitState.h"
#include "gameProtocal/tyrsk/marry/Marriage.h"
#include "support/game/DataTest.h"

namespace tyrsk {
namespace {

using RoleRegionTest = support::StateTest;
using DivorceTest = support::DataTest;

TEST_F(RoleRegionTest, NotifiesOnlyOfThePlayersFamily) {
    Cache<RoleRegion>().UpdateRoleBaseData(Role(8));
    Cache<RoleRegion>().UpdateRoleBaseData(Role(9, kFamily + 1));
    EXPECT_FALSE(Cache<RoleRegion>().GetRoleData(9));
    EXPECT_TRUE(Cache<RoleRegion>().GetOtherRoleData(9));
    Cache<RoleRegion>().RemoveRoleData(8);
    Cache<RoleRegion>().RemoveRoleData(9);
    EXPECT_FALSE(Cache<RoleRegion>().GetOtherRoleData(9));
    EXPECT_EQ(Heard(), (Lines{"role 8", "role gone 8"}));
}

TEST_F(RoleRegionTest, AllUsersOfARecordSeeItsReplacement) {
    const auto kept = Cache<RoleRegion>().GetRoleData();
    BaseRoleSync player = Role(kPlayerId, kFamily + 1);
    player.nLevel = 12;
    Cache<RoleRegion>().UpdateRoleBaseDataSync(player);
    Cache<RoleRegion>().UpdateAttData(Constants::ERA_HP, 50);
    Cache<RoleRegion>().UpdatePlayerRoleAttData(NET_SIS_set_state{kPlayerId, Constants::ES_Dead});
    for (const BaseRoleSync& role :
         {*kept, *Cache<RoleRegion>().controllorBaseRoleData(), Cache<RoleRegion>().PlayerRoleAttData()->baseRole}) {
        EXPECT_EQ(role.nLevel, 12);
        EXPECT_EQ(AttValue(role, ActorAttrType::HP), 50);
    }
    EXPECT_EQ(Cache<RoleRegion>().GetDeadRoleNum(), 1);

    BaseRoleSync disciple = Role(8, kFamily + 1);
    Cache<RoleRegion>().UpdateRoleBaseDataSync(disciple);
    Cache<RoleRegion>().SetControllRoleData(8);
    disciple.nLevel = 4;
    Cache<RoleRegion>().UpdateRoleBaseDataSync(disciple);
    EXPECT_EQ(Cache<RoleRegion>().controllorBaseRoleData()->nLevel, 4);
    EXPECT_EQ(Cache<RoleRegion>().playerRoleLevel(), 12);
}

TEST_F(RoleRegionTest, IndicesFromTheServerAreChecked) {
    Cache<RoleRegion>().UpdateRoleAttData(NET_SIS_mutiple_role_att_change{kPlayerId, {{-1, 1}, {143, 2}, {144, 3}}});
    EXPECT_EQ(Heard(), (Lines{"role 7", "attribute 7:143"}));
    for (const int32_t id : {-2005, 0, 999, 8000, 7001})
        Cache<RoleRegion>().ChangeProfession(kPlayerId, {kPlayerId, {id, 0}});
    EXPECT_EQ(Heard(), Lines{"role 7"});
    EXPECT_EQ(Cache<RoleRegion>().GetRoleData()->profession[6].nId, 7001);
    EXPECT_FALSE(Cache<RoleRegion>().UpdatePlayerRoleAttData(tagEquipDisplay{5, 10}));
    EXPECT_TRUE(Cache<RoleRegion>().UpdatePlayerRoleAttData(tagEquipDisplay{5, 9}));
}

TEST_F(RoleRegionTest, ARemovedTalentLeavesAGapThatIsNotReused) {
    for (const int32_t id : {3, 5, 7}) Cache<RoleRegion>().AddTalent(kPlayerId, {id});
    Cache<RoleRegion>().RemoveTalent(kPlayerId, 5);
    Cache<RoleRegion>().AddTalent(kPlayerId, {9});
    Cache<RoleRegion>().AddTalent(kPlayerId, {7, 1});
    const auto& talents = Cache<RoleRegion>().GetRoleData()->sTalent;
    ASSERT_EQ(talents.size(), 4u);
    EXPECT_TRUE(IsEmpty(talents[1]));
    EXPECT_EQ(talents[2].nInherit, 1);
    EXPECT_EQ(talents[3].id, 9);
}

TEST_F(RoleRegionTest, NotifiesOfAWeightOnlyWhenItChanges) {
    Cache<RoleRegion>().UpdateCurrentWeight({5, 6});
    Cache<RoleRegion>().UpdateCurrentWeight({8, 6});
    EXPECT_EQ(Heard(), (Lines{"worn weight 6", "bag weight 5", "bag weight 8"}));
}

TEST_F(RoleRegionTest, StoresANameUnchanged) {
    Cache<RoleRegion>().InitRoleAttData(
        NET_SIS_get_role_init_state_att{.baseRole = {.dwId = kPlayerId, .szName = "<林"}});
    EXPECT_EQ(Cache<RoleRegion>().playerRoleName(), "<林");
}

TEST_F(DivorceTest, OnlyThePlayersOwnDivorceCounts) {
    StringConfig::SetValue("E_Marry_2", "{0}离你而去");
    Cache<RoleRegion>().UpdateSpouse(kPlayerId, 20);
    Cache<RoleRegion>().UpdatePlayerRoleAttData(marry::NET_SIS_remote_role_divorce{0, 21, 22});
    EXPECT_EQ(Cache<RoleRegion>().SpouseId(), 20);
    Cache<RoleRegion>().UpdatePlayerRoleAttData(marry::NET_SIS_remote_role_divorce{0, 20, kPlayerId});
    EXPECT_EQ(Cache<RoleRegion>().SpouseId(), 0);
    DataPool::Instance().SetRoleName(20, "云裳");  // The name arrives later, as at a login.
    WaitFor("云裳离你而去");
}

}  // namespace
}  // namespace tyrsk
