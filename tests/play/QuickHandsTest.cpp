#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Format.h"
#include "engine/input/Input.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/guild/GuildMgr.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/SpellMatrixRegion.h"
#include "gameProtocal/tyrsk/Explore.h"
#include "gameProtocal/tyrsk/ItemActions.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/Mall.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "gameProtocal/tyrsk/dulm/Formations.h"
#include "gameProtocal/tyrsk/dulm/Home.h"
#include "gameProtocal/tyrsk/guild/Builds.h"
#include "gameProtocal/tyrsk/guild/Recruitment.h"
#include "gameProtocal/tyrsk/lottery/Lottery.h"
#include "gameProtocal/tyrsk/marry/Marriage.h"
#include "gameProtocal/tyrsk/social/Relations.h"
#include "gameProtocal/tyrsk/trading/Trading.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"
#include "support/game/WindowTour.h"
#include "support/game/WorldTest.h"

namespace {

using namespace support;
using namespace tyrsk;
using namespace zevrin;

constexpr int32_t kFormationPlate = 11701;

/// Buttons that an impatient player may click twice, and the requests that the clicks send.
const struct {
    const char* what;
    Way way;
    const char* button;
    /// The request that the first click sends; 0 if it only shows the next page.
    int32_t order;
    int32_t otherOrder = 0;
    size_t row = 0;
} kTemptations[] = {
    {"the same button withdraws the application",
     {"btnGuild"},
     "GuildListView/申请",
     TypeCodeOf<guild::NET_SIC_join_guild_recruit>,
     TypeCodeOf<guild::NET_SIC_leave_guild_recruit>,
     1},
    {"the next applicant moves up",
     {Format("/gm item {0}", Constants::CreateGuildItem), "btnGuild", "GuildListView/创建宗门", "inputName=太虚剑派",
      "GuildCreateView/创建", "tabHeads/招收"},
     "拒绝",
     TypeCodeOf<guild::NET_SIC_noagree_join>},
    {"the next guild build moves up",
     {"/gm goto 1001 24 20", "btnGuild", "tabHeads/建筑", "BtnSetUpCK", "/gm goto 1001 28 21.5", "BtnSetUpCJG"},
     "拆除",
     TypeCodeOf<guild::NET_C2S_RemoveGuildZhenFa>},
    {"the next formation moves up", {"btnSpellMatrix"}, "拆除", TypeCodeOf<dulm::C2S_RemoveZhenFa>},
    {"the next blocked role moves up",
     {"btnSocial", "friends/石青山", "拉黑", "SocialView/黑名单"},
     "移除",
     TypeCodeOf<social::NET_SIC_delete_black_list>},
    {"another button takes the place of what took down the listing",
     {"btnMarket", "寄售", "putawayPage/上架", "BagView/其他", "use 10009", "onePriceInput=50", "putawayPage/上架",
      "BagView/材料", "use 10201", "onePriceInput=60", "putawayPage/上架"},
     "sellingItemsList/下架",
     TypeCodeOf<trading::NET_C2G_Delete_Trading_Role_Down>,
     TypeCodeOf<trading::NET_C2G_Trading_One_Get_Item>},
    {"the next page of a story is answered unread",
     {"btnExplore", "问路老者"},
     "扶他一程",
     0,
     TypeCodeOf<NET_C2S_SelectExplore>},
    {"a marriage is arranged twice",
     {"/gm goto 1001 23 12", "npc 3140", "views/为弟子指婚", "btnLeftSelect", "disciple 小满", "btnRightSelect",
      "disciple 青石"},
     "MarrieView/btnConfirm",
     TypeCodeOf<marry::C2S_AssignMarry>},
    {"a plot is paid for twice", {"btnHDZ", "产业"}, "plot2", TypeCodeOf<dulm::C2S_CreateBuild>},
    {"a new building's next button sends the player away",
     {"btnHDZ", "至宝", "treasures/红尘塔"},
     "HunDunView/btnBuild",
     TypeCodeOf<dulm::C2S_CreateBuild>,
     TypeCodeOf<NET_SIC_posthouse>},
    {"a paid draw follows the free one",
     {"btnHDZ", "至宝", "treasures/混沌神灯", "?btnBuild"},
     "pool3/btnLottery",
     TypeCodeOf<lottery::C2S_SelectLottery>},
    {"a draw is paid for twice",
     {"btnHDZ", "至宝", "treasures/混沌神灯", "pool3/btnLottery"},
     "再来一次",
     TypeCodeOf<lottery::C2S_SelectLottery>},
    {"another button takes the first one's place",
     {"btnHDZ", "HunDunView/概况", "btnSelectModel", "itemView/阡陌田园", "?使用", "?HunDunLaoutView/btnClose",
      "btnEnter", "forge"},
     "修复",
     TypeCodeOf<dulm::C2S_BuildRepair>,
     TypeCodeOf<dulm::C2S_BuildLevelUp>},
};

/// The parameters are two times in seconds: the delay of the server's replies, and the time between two clicks. A reply
/// may thus arrive before or after the second click.
class QuickHandsTest : public PlayTest, public testing::WithParamInterface<std::tuple<float, float>> {
protected:
    QuickHandsTest() { EnterGame(*this); }

    void LayFormations() {
        Follow(*this, Way{"/gm goto 1002"});
        const Vec3& here = WorldTest::Me().Position();
        for (const float distance : {3, 6}) {
            const auto plate = Cache<ItemRegion>().FindItemByTmplId(Constants::EICT_Bag, kFormationPlate);
            NetManager::Send(NET_SIC_use_item{.dwTargetRoleID = -1,
                                              .n64ItemID = plate->item()->n64_serial,
                                              .pos1 = here.x + distance,
                                              .pos2 = here.z});
            Advance(0.4f);
        }
        ASSERT_TRUE(Cache<SpellMatrixRegion>().GetSpellMatrix(2)) << "the ground has room for both";
    }

    int64_t Ordered(int32_t code) {
        return std::ranges::count(server.received, code, [](const auto& packet) { return packet->msgDataTypeCode; });
    }

    const float late = std::get<0>(GetParam()), interval = std::get<1>(GetParam());
};

TEST_P(QuickHandsTest, ADoubleClickSendsOneRequest) {
    LayFormations();
    for (const auto& temptation : kTemptations) {
        SCOPED_TRACE(temptation.what);
        Follow(*this, temptation.way);
        WaitFor(temptation.button);
        const auto before = Ordered(temptation.order), otherBefore = Ordered(temptation.otherOrder);
        server.Latest()->delay = late;
        DoubleClick(FindAll(temptation.button).at(temptation.row), interval);
        Advance(1);
        EXPECT_EQ(Ordered(temptation.order), before + (temptation.order != 0));
        EXPECT_EQ(Ordered(temptation.otherOrder), otherBefore);
        server.Latest()->delay = 0;
        CloseWindows(*this);
    }
}

TEST_F(PlayTest, OnASlowLineAPlotIsPaidForOnce) {
    EnterGame(*this);
    Follow(*this, Way{"btnHDZ", "产业"});
    server.Latest()->delay = 1;
    Advance(5);  // The client measures the delay by its pings.
    DoubleClick("plot2", 0.6f);
    Advance(3);
    EXPECT_EQ(server.Received<dulm::C2S_CreateBuild>().size(), 1u);
}

TEST_P(QuickHandsTest, EachClickSendsARequestWhereRepetitionIsIntended) {
    const struct {
        Way way;
        const char* button;
        int32_t order;
        int clicks;
    } orders[] = {{{"btnMall", "ShopView/回春丹"}, "购买一个", TypeCodeOf<NET_SIC_mall_buy_item>, 10},
                  {{"btnHDZ", "HunDunView/概况"}, "LianQi/建造", TypeCodeOf<dulm::C2S_CreateBuild>, 4}};
    for (const auto& [way, button, order, clicks] : orders) {
        Follow(*this, way);
        server.Latest()->delay = late;
        Mash(button, clicks, interval);
        Advance(1);
        EXPECT_EQ(Ordered(order), clicks) << button;
        server.Latest()->delay = 0;
        CloseWindows(*this);
    }
}

TEST_P(QuickHandsTest, ADoubleClickOpensAWindowAndLeavesItOpen) {
    for (const auto& [button, window] : {std::pair("btnBag", "BagView"), {"btnMall", "ShopView"}}) {
        DoubleClick(button, interval);
        FinishLoading(*this);
        EXPECT_TRUE(Sees(window));
        CloseWindows(*this);
    }
}

TEST_P(QuickHandsTest, SteadyUpgradesEndAtTheHighestLevel) {
    Follow(*this, Way{"btnHDZ", "btnSelectModel", "itemView/阡陌田园", "使用", "btnEnter", "forge", "修复"});
    server.Latest()->delay = late;
    Mash("BuildGradeView/升级", 16, interval);
    Advance(1);
    EXPECT_TRUE(Sees("BuildGradeView/三阶炼器台"));
    EXPECT_FALSE(Sees("MessageBoxView")) << "which asks whether to tear it down";
}

TEST_P(QuickHandsTest, TheRightClicksThatCloseAWindowDoNotWalk) {
    Follow(*this, Way{"btnBag"});
    const Vec3 start = WorldTest::Me().Position();
    const auto rightClick = [point = WorldTest::OnScreen(start + Vec3(2, 0, 0))] {
        Input::FeedPointerDown(point, MouseButton::Right);
        Input::FeedPointerUp(point, MouseButton::Right);
    };
    rightClick();
    Advance(interval);
    rightClick();
    Advance(1);
    EXPECT_FALSE(Sees("BagView"));
    EXPECT_EQ(WorldTest::Me().Position(), start);
    rightClick();
    Advance(1);
    EXPECT_NE(WorldTest::Me().Position(), start);
}

TEST_P(QuickHandsTest, AReleaseOverAnotherApplicantRefusesNobody) {
    Follow(*this, Way{Format("/gm item {0}", Constants::CreateGuildItem), "btnGuild", "GuildListView/创建宗门",
                      "inputName=太虚剑派", "GuildCreateView/创建", "tabHeads/招收"});
    WaitUntil("several apply", [&] { return FindAll("拒绝").size() > 1; });
    Press("拒绝");
    const int32_t refused = GuildMgr::Instance().GetRecruitMap().begin()->first;
    server.Latest()->Send(guild::NET_SIS_noagree_join{refused});  // as if another officer had refused the applicant
    WaitUntil("the list has moved up", [&] { return !GuildMgr::Instance().GetRecruitMap().contains(refused); });
    Advance(interval);
    Release();
    Advance(1);
    EXPECT_EQ(Ordered(TypeCodeOf<guild::NET_SIC_noagree_join>), 0);
}

INSTANTIATE_TEST_SUITE_P(AnswersAndClicks, QuickHandsTest,
                         testing::Combine(testing::Values(0.0f, 0.3f), testing::Values(0.1f, 0.25f)));

}  // namespace
