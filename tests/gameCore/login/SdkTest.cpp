#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/scene/Engine.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "gameCore/login/sdk/SDKCallBack.h"
#include "gameCore/login/sdk/SDKImpl.h"
#include "support/core/LogCapture.h"
#include "support/game/GameTest.h"
#include "support/game/RecordingActivity.h"

namespace tyrsk {
namespace {

using SdkTest = support::AppTest;
using testing::ElementsAre;

TEST_F(SdkTest, AndroidCallsTheHostOnceAndHandlesItsErrors) {
    const auto host = support::RecordingActivity::Install();
    host->answers["getChannelId"] = 0;
    host->failing = {"isUseSDKLogin"};
    const auto sdk = SDKImpl::CreateForPlatform();
    LogCapture log;
    log.ExpectError("the host failed");

    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(sdk->GetChannelId(), 1);
        EXPECT_EQ(sdk->GetChannelName(), "");
        EXPECT_FALSE(sdk->IsUseSDKLogin());
    }
    EXPECT_THAT(host->calls, ElementsAre("getChannelId()", "getChannelName()", "isUseSDKLogin()"));

    EXPECT_EQ(sdk->GetEngineCodeUpdateFilePath("1.3"), std::nullopt);
    for (const char* answer : {"/data/first", "/data/second"}) {
        host->answers["getEngineCodeUpdateFilePath"] = answer;
        EXPECT_EQ(sdk->GetEngineCodeUpdateFilePath("1.3"), "/data/first");
    }
}

TEST_F(SdkTest, AndroidCallsTheHostWithTheDeclaredTypes) {
    const auto host = support::RecordingActivity::Install();
    const auto sdk = SDKImpl::CreateForPlatform();
    sdk->Pay("gems", "仙玉", 600, "17", "u", "url");
    sdk->ReportCreateRole(99, 5, 1, "林远", 8, "青云山");
    sdk->ReportRoleLevelUp(2);
    EXPECT_THAT(host->calls,
                ElementsAre(R"(pay("gems", "仙玉", 600L, "17", "u", "url"))",
                            R"(reportCreateRole(99L, 5, 1, "林远", 8, "青云山"))", "reportRoleLevelup(2)"));
    WaitFor("正在打开支付…");
}

TEST_F(SdkTest, WindowsInstallsEngineCodeOverItsFolderAndRestarts) {
    Files::WriteAllText("tyrsk.exe", "running");
    Files::WriteAllText("tyrsk.exe.old", "ancient");
    const auto sdk = SDKImpl::CreateForPlatform();
    EXPECT_EQ(sdk->GetEngineCodeUpdateFilePath("1.3"), userFolder / "updateCache1.3/pc");
    EXPECT_THROW(sdk->GetEngineCodeUpdateFilePath("/../.."), ArgumentError);
    EXPECT_THROW(sdk->OnEngineCodeUpdateFinished(""), ArgumentError);

    Files::WriteAllText("updateCache1.3/tyrsk.exe", "new");
    Files::WriteAllText("updateCache1.3/data/more", "added");
    LogCapture log;
    log.ExpectError("UpdateFile");
    sdk->OnEngineCodeUpdateFinished("1.3");
    EXPECT_EQ(Files::ReadAllText("tyrsk.exe"), "new");
    EXPECT_EQ(Files::ReadAllText("tyrsk.exe.old"), "running");
    EXPECT_EQ(Files::ReadAllText("data/more"), "added");

    std::string started;
    Device::Instance().launcher = [&](const std::string& path) { started = path; };
    sdk->RestartApp();
    EXPECT_EQ(started, userFolder / "tyrsk.exe");
    EXPECT_TRUE(Engine::Instance().IsQuitting());
}

TEST_F(SdkTest, ASecondBridgeOrCallBackIsIgnored) {
    Platform::Instance().kind = PlatformKind::IOS;
    SDKImpl::InitInstance(SDKImpl::CreateForPlatform());
    Platform::Instance().kind = PlatformKind::Windows;
    SDKImpl::InitInstance(SDKImpl::CreateForPlatform());
    EXPECT_EQ(SDKImpl::Instance().GetChannelId(), 1021);
    EXPECT_THROW(SDKImpl::Instance().IsSupportAdVideo(), NotImplementedError);

    LogCapture log;
    log.ExpectError("SDKCallBack is Singleton!");
    Node* second = Node::Create("second");
    second->Add<SDKCallBack>();
    EXPECT_TRUE(second->IsDestroyed());
    EXPECT_EQ(SDKCallBack::Instance().GetNode()->Name(), "SDKCallBack");
}

TEST(SdkLoginText, MustMatchCompletely) {
    std::string userId, token;
    EXPECT_TRUE(SDKCallBack::ParseLoginInfo("UserID:a_1,TOKEN:Z9", userId, token));
    EXPECT_EQ(userId + " " + token, "a_1 Z9");

    for (const char* text : {"", "userid:a", "userid:,token:b", "userid:a,token:", " userid:a,token:b",
                             "userid:a-1,token:b", "userid:a,token:b ", "userid:a,token:b,token:c"}) {
        EXPECT_FALSE(SDKCallBack::ParseLoginInfo(text, userId, token)) << text;
        EXPECT_EQ(userId + token, "");
    }
}

}  // namespace
}  // namespace tyrsk
