// From a cold start to the first map order, by clicks and typing alone.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/HeaderImage.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/login/LoginDataCache.h"
#include "gameProtocal/tyrsk/RoleList.h"
#include "sandbox/world/World.h"
#include "support/core/LogCapture.h"
#include "support/game/LoginSteps.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"

namespace tyrsk {
namespace {

using sandbox::Session;
using testing::ElementsAre;

struct NewGameTest : support::PlayTest {
    void OpenLeaderStep() {
        LogIn(*this);
        OpenWizard(*this);
        BeginFamily(*this);
    }
    /// Waits for a message box and closes it.
    void ExpectBox(const std::string& text) {
        WaitUntil(text, [&] { return SeesText(text); });
        Click("MessageBoxView/确定");
    }
    NET_SIC_create_role LastRequest() { return server.Received<NET_SIC_create_role>().back(); }
    static std::string Text(std::string_view key) { return StringConfig::GetValue(key); }
};

TEST_F(NewGameTest, ANewcomerFoundsAFamilyAndTheNextLoginFindsIt) {
    CloseNotices(*this);
    Click("注册账号");
    Fill("username", "tingyu");
    Fill("password", "secret");
    Fill("confirm", "secret");
    Click("RegisterPanel/注册");
    WaitFor("ServerListView/落霞谷");
    Click("北原");
    Click("寒月潭");
    OpenWizard(*this);
    Click("下一步");
    Click("StepShowStory/下一步");

    Click("女");
    Click("自定义容貌");
    Click("前发");
    Click(FindAll("picture").at(2));
    Click("收起");
    Fill("generation1", " 甲");
    Fill("generation10", "癸");
    NameLeader(*this, "上官", "听雨");
    for (const char* choice : {"金", "土", "火", "天生神力", "聪慧", "祖传药圃"}) Click(choice);
    EXPECT_EQ(TextOf("merits/value"), "55/100");
    Click("开创家族");
    WaitForMapOrder(*this);
    EXPECT_EQ(DataCache::Instance().PlayerMapId(), sandbox::World::kStartMap);

    const NET_SIC_create_role request = LastRequest();
    EXPECT_EQ(request.szRoleName.Text(), "上官听雨");
    EXPECT_EQ(request.cfr.surname.Text(), "上官");
    EXPECT_EQ(request.AvatarAtt.bySex, 0);
    EXPECT_EQ(request.eClassType, 1);
    EXPECT_THAT(request.cfr.familyGenealogy.Text(), testing::AllOf(testing::StartsWith("甲"), testing::EndsWith("癸")));
    for (const int16_t part : request.cfr.nAppearance) EXPECT_EQ(config::HeaderImage::Find(part)->sex, 2);
    EXPECT_EQ(request.cfr.nAppearance[8], 853);
    EXPECT_EQ(request.cfr.nAppearance[0], 953) << "the back of the same hairstyle";
    EXPECT_EQ(request.cfr.nRoot, 2);
    EXPECT_THAT(request.cfr.nRootType, ElementsAre(2, 3, 0, 0, 0));
    EXPECT_THAT(request.cfr.nSelectTalent, ElementsAre(6, 3, 0, 0, 0, 0, 0, 0, 0, 0));
    EXPECT_EQ(request.cfr.nSelectFamily[0], 5);
    const int32_t roleId = LoginDataCache::Instance().playerRoleId;

    support::Player again(*this);
    LogIn(again, "tingyu", "secret");
    OpenWizard(again);
    EXPECT_TRUE(again.SeesText("族长：上官听雨"));
    again.Click("下一步");
    WaitForMapOrder(again);
    EXPECT_EQ(LoginDataCache::Instance().playerRoleId, roleId);
    EXPECT_EQ(server.Received<NET_SIC_create_role>().size(), 1u);
}

TEST_F(NewGameTest, ABadNameIsExplainedAndTheNextOneGetsIn) {
    LeaderOf(*this, "林慕白先生");
    OpenLeaderStep();
    const struct {
        const char *surname, *givenName, *message;
    } cases[] = {
        {" ", "远", "姓氏不能为空."},
        {"林林林", "远", "姓氏不能超过2个字."},
        {"客服", "远", "姓氏包含违禁词"},
        {"林", " ", "名不能为空."},
        {"林", "一二三四五六", "名字不能超过5个字."},
        {"林", "大管理员", "名字包含违禁词"},
        {"林", "远*", "名字包含违禁词"},
    };
    for (const auto& bad : cases) {
        NameLeader(*this, bad.surname, bad.givenName);
        ExpectBox(bad.message);
    }
    for (const auto& [text, message] : {std::pair{" ", "族谱第[1]代不能为空"}, {"天地", "族谱最多只能输入一个字"}}) {
        Fill("generation2", text);
        NameLeader(*this, "林", "远");
        ExpectBox(message);
    }
    Click("随机字辈");

    NameLeader(*this, "林", "慕白先生");
    Click("开创家族");
    ExpectBox(Text("E_SelectRole_3"));
    Click("上一步");
    NameLeader(*this, "林", "远");
    Click("开创家族");
    WaitForMapOrder(*this);
    EXPECT_EQ(LastRequest().szRoleName, FixedText<32>("林远"));
}

TEST_F(NewGameTest, AConnectionLostAtAnyStepLeadsBackToTheLogin) {
    LogCapture log;
    server.Override<NET_SIC_create_role>([](Session&, const auto&) {});
    const std::vector<std::vector<const char*>> ways = {
        {},
        {"下一步"},
        {"下一步", "跳过"},
        {"下一步", "跳过", "下一步"},
        {"下一步", "跳过", "下一步", "开创家族"},
        {"角色列表"},
        {"上一步"},
    };
    for (const auto& clicks : ways) {
        LogIn(*this);
        OpenWizard(*this);
        for (const char* button : clicks) Click(button);
        server.Latest()->Cut();
        ExpectBox("与服务器的连接已断开");
        WaitFor("账号登录");
        WaitUntil("the login scene", IsAtLogin);
        Advance(2.1f);  // Game connections must be two seconds apart.
    }
    server.Restore<NET_SIC_create_role>();
    LogIn(*this);
    FoundFamily(*this);
}

TEST_F(NewGameTest, ARefusedOrBrokenReplyIsShownAndLeavesAWayOn) {
    LogCapture log;
    LogIn(*this);
    const auto expectListFailure = [&](const std::string& message, void (*answer)(Session&)) {
        server.Override<NET_SIC_enum_role>([answer](Session& session, const auto&) { answer(session); });
        JoinGame(*this);
        WaitUntil(message, [&] { return SeesText(message); });
        EXPECT_FALSE(Sees("StepSelectRecord"));
        Click("btnLeave");
        Advance(3.5f);
    };
    expectListFailure(Text("E_SelectRole_100"), [](Session& s) { s.Send(NET_SIS_enum_role{.dw_error_code = 100}); });
    expectListFailure(Text("Login_BadReply"), support::SendTruncated<NET_SIS_enum_role>);
    server.Restore<NET_SIC_enum_role>();

    OpenWizard(*this);
    BeginFamily(*this);
    Click("下一步");
    for (const auto answer :
         {+[](Session& s) { s.Send(NET_SIS_create_role{}); }, &support::SendTruncated<NET_SIS_create_role>}) {
        server.Override<NET_SIC_create_role>([answer](Session& session, const auto&) { answer(session); });
        Click("开创家族");
        ExpectBox(Text("Login_BadReply"));
    }
    EXPECT_TRUE(server.Received<NET_SIC_select_role>().empty());
}

TEST_F(NewGameTest, TheRoleScreenCreatesARoleAndListsIt) {
    LogIn(*this);
    OpenWizard(*this);
    Click("角色列表");
    WaitFor("CreatRoleView");
    Click("CreatRoleView/btnClose");
    Click("开始游戏");
    ExpectBox(Text("E_Client_4"));
    Click("role1");
    for (const auto& [name, key] :
         {std::pair{"", "E_Client_16"}, {"一二三四五六七八九十一", "E_Client_17"}, {"林\U0010FFFD", "E_Client_18"}}) {
        Fill("roleName", name);
        Click("btnCreate");
        ExpectBox(Text(key));
    }
    Click("灵修");
    Click("女");
    EXPECT_TRUE(Sees("w3"));
    Fill("roleName", "苏晚晴");
    Click("btnCreate");
    WaitForMapOrder(*this);
    EXPECT_EQ(LastRequest().eClassType, 3);

    support::Player again(*this);
    LogIn(again);
    OpenWizard(again);
    again.Click("角色列表");
    again.WaitFor("SelectRoleView");
    EXPECT_EQ(again.TextOf("role1/nameText"), "苏晚晴\nLv.1");
    EXPECT_TRUE(again.Sees("w3"));
    again.Click("开始游戏");
    WaitForMapOrder(again);
}

TEST_F(NewGameTest, EntersWithARoleThatTheSandboxMade) {
    const sandbox::Role& leader = EnterGame(*this);
    EXPECT_EQ(LoginDataCache::Instance().playerRoleId, leader.Id());
}

}  // namespace
}  // namespace tyrsk
