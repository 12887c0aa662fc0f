#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Format.h"
#include "gameConfigs/Constants.h"
#include "gameProtocal/tyrsk/dulm/Home.h"
#include "gameProtocal/tyrsk/guild/Recruitment.h"
#include "gameProtocal/tyrsk/lottery/Lottery.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"
#include "support/game/WindowTour.h"

namespace {

using namespace support;
using namespace tyrsk;
using namespace zevrin;

/// Where an impatient player clicks twice, and what the second press would order.
const struct {
    const char* what;
    Way way;
    const char* button;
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
    {"a plot is paid for twice", {"btnHDZ", "产业"}, "plot2", TypeCodeOf<dulm::C2S_CreateBuild>},
    {"a draw is paid for twice",
     {"btnHDZ", "至宝", "treasures/混沌神灯", "?btnBuild", "pool3/btnLottery"},
     "再来一次",
     TypeCodeOf<lottery::C2S_SelectLottery>},
    {"another button takes the first one's place",
     {"btnHDZ", "HunDunView/概况", "btnSelectModel", "itemView/阡陌田园", "?使用", "?HunDunLaoutView/btnClose",
      "btnEnter", "forge"},
     "修复",
     TypeCodeOf<dulm::C2S_BuildRepair>,
     TypeCodeOf<dulm::C2S_BuildLevelUp>},
};

/// Gets the seconds by which answers are late: they come between the two presses, or after both.
class QuickHandsTest : public PlayTest, public testing::WithParamInterface<float> {};

TEST_P(QuickHandsTest, ADoubleClickOrdersOnce) {
    EnterGame(*this);
    for (const auto& temptation : kTemptations) {
        Follow(*this, temptation.way);
        WaitFor(temptation.button);
        const auto ordered = [&](int32_t code) {
            return std::ranges::count(server.received, code,
                                      [](const auto& packet) { return packet->msgDataTypeCode; });
        };
        const auto before = ordered(temptation.order);
        server.Latest()->delay = GetParam();
        DoubleClick(FindAll(temptation.button).at(temptation.row));
        Advance(1);
        EXPECT_EQ(ordered(temptation.order), before + 1) << temptation.what;
        EXPECT_EQ(ordered(temptation.otherOrder), 0) << temptation.what;
        server.Latest()->delay = 0;
        CloseWindows(*this);
    }
}

INSTANTIATE_TEST_SUITE_P(Answers, QuickHandsTest, testing::Values(0.0f, 0.3f));

}  // namespace
