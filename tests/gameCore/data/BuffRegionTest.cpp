#include "engine/scene/Time.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameCore/data/GameBuffData.h"
#include "gameCore/data/regions/BuffRegion.h"
#include "gameCore/data/regions/OtherBuffRegion.h"
#include "gameProtocal/tyrsk/Combat.h"
#include "support/game/DataTest.h"

namespace tyrsk {
namespace {

class BuffRegionTest : public support::StateTest {
protected:
    BuffRegionTest() { support::AddRecords<config::BuffTmpl>(R"({"id": 12345678, "buffSpecialEffect": 4})"); }

    static constexpr int32_t kKnown = 12345678;
    static constexpr int32_t kUnknown = 13;
};

TEST_F(BuffRegionTest, AnAddReplacesAndOnlyRealChangesAreAnnounced) {
    Cache<BuffRegion>().AddRoleBuff({kPlayerId, {0, kKnown, -1}});
    EXPECT_GT(Cache<BuffRegion>().GetRoleBuffById(kPlayerId, kKnown)->finishTime, 49'000'000);
    Cache<BuffRegion>().AddRoleBuff({kPlayerId, {0, kKnown, 5}});
    Cache<BuffRegion>().AddRoleBuff({kPlayerId, {0, kUnknown}});
    Cache<BuffRegion>().UpdateRoleBuff({kPlayerId, {0, kKnown, 30}});
    Cache<BuffRegion>().RemoveRoleBuff({kPlayerId, kUnknown});
    EXPECT_EQ(Heard(), (Lines{"buffs 7", "buffs 7", "buff 7:12345678"}));
    ASSERT_EQ(Cache<BuffRegion>().GetPlayerBuffs()->size(), 1u);
    EXPECT_FLOAT_EQ(Cache<BuffRegion>().GetPlayerBuffs()->front()->finishTime, Time::Real() + 30);

    Cache<BuffRegion>().RemoveRoleBuff({kPlayerId, kKnown});
    EXPECT_FALSE(Cache<BuffRegion>().CheckHaveBuff(kKnown));
}

TEST_F(BuffRegionTest, FindsByGroupAndByType) {
    Cache<BuffRegion>().InitRoleBuff(kPlayerId, {{0, kUnknown}, {0, kKnown}});
    Cache<BuffRegion>().InitRoleBuff(kPlayerId, {{0, kKnown}});
    EXPECT_EQ(Cache<BuffRegion>().GetPlayerBuffs()->size(), 2u);
    EXPECT_TRUE(Cache<BuffRegion>().CheckHaveBuffGroup(12345601));
    EXPECT_TRUE(Cache<BuffRegion>().CheckHaveBuffGroup(123456));
    EXPECT_FALSE(Cache<BuffRegion>().CheckHaveBuffGroup(1234));
    EXPECT_TRUE(Cache<BuffRegion>().CheckHaveTypeBuff(4, kPlayerId));
    EXPECT_FALSE(Cache<BuffRegion>().CheckHaveTypeBuff(4, 0));
}

TEST_F(BuffRegionTest, TheTargetsListKeepsRepeatedBuffsAndRemovesTheLast) {
    Cache<OtherBuffRegion>().InitOtherBuffList({{1, kKnown}, {1, kUnknown}});
    Cache<OtherBuffRegion>().UpdateOtherRoleBuff(NET_SIS_add_role_buffer{9, {2, kKnown}});
    EXPECT_EQ(Cache<OtherBuffRegion>().otherBuffList()->size(), 2u);
    Cache<OtherBuffRegion>().UpdateOtherRoleBuff(NET_SIS_remove_role_buffer{9, kKnown});
    EXPECT_EQ(Cache<OtherBuffRegion>().GetOtherRoleBuffByGroupId(123456)->srcRoleId, 1);
}

}  // namespace
}  // namespace tyrsk
