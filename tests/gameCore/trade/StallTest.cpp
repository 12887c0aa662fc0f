#include <gmock/gmock.h>

#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/data/stall/GameStallData.h"
#include "gameCore/data/stall/GameStallDetailDataCache.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/Stall.h"
#include "support/core/LogCapture.h"
#include "support/core/Tables.h"

namespace tyrsk {
namespace {

using Update = NET_G2C_NEW_STALL_UPDATE_ITEM;

class StallTest : public testing::Test, public Tracked, public StallRegion::IStallListener {
protected:
    StallTest() {
        support::AddRecords<config::ItemTmpl>(R"({"id": 1, "glow": 3})");
        support::AddRecords<config::HeroQualification>(R"({"id": 2, "indexMonsterId": 20})");
        support::AddRecords<config::MonsterTmpl>(R"({"id": 20})");
    }

    void OnStallItemChanged(GameStallGrid::GridType, int32_t pos, int64_t oldId, int64_t newId) override {
        changes.push_back(Format("{0}: {1} to {2}", pos, oldId, newId));
    }

    static tagNewStallData Entry(uint8_t index, int64_t serial, int16_t count = 1) {
        return {.byIndex = index, .dwItemID = index > 100 ? 2 : 1, .n64Serial = serial, .n16Count = count};
    }

    static void AddDetail(int64_t serial) {
        GameStallDetailDataCache::Instance().UpdateItemDetailDataCache(
            {.byData = {{.n64_serial = serial, .dw_data_id = 1}}});
    }

    GameStallData other{GameStallGrid::ContainerType::stalling, false};
    std::vector<std::string> changes;
};

TEST_F(StallTest, NumbersItsSlotsLikeTheServer) {
    EXPECT_EQ(other.GetStallGrid(1), &other.itemGrids[0]);
    EXPECT_EQ(other.GetStallGrid(150), &other.petGrids[49]);
    for (const int index : {1, 50, 101, 150}) EXPECT_EQ(other.GetStallGrid(index)->WireIndex(), index);
    for (const int index : {0, 51, 100, 151}) EXPECT_EQ(other.GetStallGrid(index), nullptr);
}

TEST_F(StallTest, ShowsDetailsAlsoWhenTheyArriveLater) {
    LogCapture log;
    other.Init(
        std::vector{Entry(1, 500), Entry(77, 501), Entry(101, 9), {.byIndex = 102, .dwItemID = 3, .n64Serial = 10}});
    EXPECT_TRUE(log.TakeError("未在英雄表找到该条数据:3"));
    AddDetail(500);
    other.RefreshAllItemsStrengthenLevel();
    EXPECT_EQ(other.FindItemGrid(500)->quality, 3);
    EXPECT_EQ(other.FindEmptyItemGrid()->gridIndex, 1);
    EXPECT_EQ(other.FindPetGrid(9)->petTmpl->id, 20);

    GameStallDetailDataCache::Instance().UpdatePetDetailDataCache({.sPet = {{.baseRole = {.dwId = 9, .nLevel = 12}}}});
    other.RefreshAllPetsLevel();
    EXPECT_EQ(other.FindPetGrid(9)->petLevel, 12);
}

TEST_F(StallTest, KeepsTheDetailsOfRecentlySeenStalls) {
    for (int serial = 1; serial <= 201; ++serial) AddDetail(serial);
    EXPECT_FALSE(GameStallDetailDataCache::Instance().GetItemDetailData(1));
    EXPECT_TRUE(GameStallDetailDataCache::Instance().GetItemDetailData(2));
}

TEST_F(StallTest, KnowsWhetherThePlayerHasAStall) {
    Cache<RoleRegion>().InitRoleAttData(NET_SIS_get_role_init_state_att{.baseRole = {.dwId = 7}});
    Cache<StallRegion>().AddStallListener(this);
    Cache<StallRegion>().UpdateRoleStall({.state = Update::E_NEWSTALL_ITEMUP, .data = {Entry(3, 499)}});
    Cache<StallRegion>().UpdateRoleStall({.state = Update::E_NEWSTALL_START, .data = {Entry(1, 500, 5)}});
    EXPECT_FALSE(Cache<StallRegion>().FindStallGrid(500));
    Cache<RoleRegion>().PlayerRoleAttData()->n64RoleState = Constants::ERS_Stall;

    Cache<StallRegion>().UpdateRoleStall({.state = Update::E_NEWSTALL_ITEMUP, .data = {Entry(0, 502), Entry(2, 501)}});
    Cache<StallRegion>().UpdateRoleStall(
        {.state = Update::E_NEWSTALL_BUY, .data = {Entry(1, 500, 0), Entry(2, 666, 0)}});
    Cache<StallRegion>().UpdateRoleStall({.state = Update::E_NEWSTALL_ITEMDOWN, .data = {Entry(2, 501)}});
    EXPECT_THAT(changes, testing::ElementsAre("1: 0 to 501", "0: 500 to 500", "1: 501 to 0"));
    EXPECT_EQ(Cache<StallRegion>().FindStallGrid(500)->itemNum, 0);
    EXPECT_EQ(Cache<StallRegion>().StallData()->roleId(), 7);

    Cache().ClearData();
    EXPECT_TRUE(Cache<StallRegion>().CheckIsStalling());
    // The next server's record contains no stall.
    Cache<RoleRegion>().InitRoleAttData(NET_SIS_get_role_init_state_att{.baseRole = {.dwId = 7}});
    EXPECT_FALSE(Cache<StallRegion>().CheckIsStalling());
}

}  // namespace
}  // namespace tyrsk
