#include <gmock/gmock.h>
#include <sys/inotify.h>
#include <unistd.h>

#include <functional>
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
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

/// Returns the names of the files that were deleted or moved away from `folder` during `action`, even if only for a
/// moment.
std::vector<std::string> NamesThatLeave(const std::string& folder, const std::function<void()>& action) {
    const int watch = inotify_init1(IN_NONBLOCK);
    inotify_add_watch(watch, folder.c_str(), IN_MOVED_FROM | IN_DELETE);
    action();
    alignas(inotify_event) char events[4096];
    const ssize_t length = read(watch, events, sizeof events);
    close(watch);
    std::vector<std::string> names;
    for (ssize_t at = 0; at < length;) {
        const auto* event = reinterpret_cast<const inotify_event*>(events + at);
        names.emplace_back(event->name);
        at += static_cast<ssize_t>(sizeof *event + event->len);
    }
    return names;
}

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
    EXPECT_THAT(NamesThatLeave(userFolder.Path(), [&] { sdk->OnEngineCodeUpdateFinished("1.3"); }),
                Not(Contains("tyrsk.exe")));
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
