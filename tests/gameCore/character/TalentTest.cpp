#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/HeaderImage.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameCore/character/family/FaceTool.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/dulm/Talents.h"
#include "support/core/Tables.h"
#include "support/game/RouteTest.h"

namespace tyrsk {
namespace {

struct TalentTest : support::RouteTest {
    void OpenWith(int32_t merit, std::vector<dulm::TalentSync> owned = {}) {
        Cache<RoleRegion>().InitRoleAttData({.nMerit = merit, .baseRole = {.dwId = kPlayerId, .sTalent = owned}});
        OpenView("GameSelectTalentView");
    }
};

TEST_F(TalentTest, BuysOnlyAllowedAndAffordableTalents) {
    OpenWith(20, {{.id = 0}, {.id = 9999}, {.id = 3}});
    EXPECT_FALSE(Sees("聪慧")) << "it is the role's already";
    Click("七窍玲珑");
    EXPECT_EQ(Toast(), "与【聪慧】不能共存.");
    Click("丹心");
    Click("福缘深厚");
    Click("添加");
    EXPECT_EQ(Toast(), "功德不足！");
    Click("丹心");
    EXPECT_EQ(TextOf("merits/value"), "20/20");
    Click("添加");
    ASSERT_EQ(Sent<dulm::C2S_BuyTalent>().size(), 1u);
    EXPECT_THAT(Sent<dulm::C2S_BuyTalent>()[0].nTalent, testing::ElementsAre(8, 0, 0, 0, 0, 0, 0, 0, 0, 0));

    FinishLoading();
    OpenView("GameSelectTalentView");
    Click("福缘深厚");
    EXPECT_EQ(TextOf("merits/value"), "20/20") << "each opening starts a new choice";
}

TEST_F(TalentTest, AnEleventhTalentBlocksThePurchase) {
    OpenWith(1000);
    for (const char* talent : {"身强体健", "聪慧", "身轻如燕", "巧手", "草木之友", "天生神力", "灵台清明", "丹心",
                               "福缘深厚", "松鹤延年", "剑心通明"}) {
        Click(talent);
    }
    Click("添加");
    EXPECT_EQ(Toast(), StringConfig::GetValue("RoleTalentCountLimit"));
    EXPECT_TRUE(Sent<dulm::C2S_BuyTalent>().empty());
}

TEST_F(TalentTest, ShowsARolesOriginAndExplainsItsTalents) {
    OpenView("CelebrityInfoView",
             config::HeroQualification{.spiritRootId = {2}, .spiritRootRange = {1, 99, 8}, .talentId = {9999, 3}});
    EXPECT_EQ(TextOf("textRoot"), "金雷双灵根");
    Press("聪慧");
    EXPECT_THAT(TextOf("ItemPopupBox"), testing::StartsWith("聪慧|读书"));
    Release();
    EXPECT_FALSE(Sees("ItemPopupBox"));
}

TEST_F(TalentTest, ARandomFaceUsesOnlySuitableParts) {
    support::AddRecords<config::HeaderImage>(R"(
        {"id": 1, "resId": 1, "sex": 0, "weight": 1, "minFaceScore": -9, "maxFaceScore": -1},
        {"id": 2, "resId": 2, "sex": 1, "weight": 0, "minFaceScore": -9, "maxFaceScore": -1},
        {"id": 3, "resId": 3, "sex": 1, "weight": 3, "minFaceScore": -1, "maxFaceScore": -1},
        {"id": 4, "resId": 4, "sex": 2, "weight": 9, "minFaceScore": -9, "maxFaceScore": -1})");
    std::map<int32_t, int> drawn;
    Random::InitState(1);
    for (int i = 0; i < 400; ++i) ++drawn[FaceTool::Instance().RandomFaceValue(-1, 1)[0]];
    EXPECT_EQ(drawn.size(), 2u);
    EXPECT_NEAR(drawn[1], 100, 40);
    EXPECT_NEAR(drawn[3], 300, 40);
    EXPECT_EQ(FaceTool::Instance().RandomFaceValue(-10, 1), FaceTool::Face{});
}

}  // namespace
}  // namespace tyrsk
