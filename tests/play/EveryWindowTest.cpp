#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <regex>
#include <set>

#include "Zevrin.CoreModule/Paths.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/ui/Label.h"
#include "gameCore/ui/DescView.h"
#include "gameCore/ui/dialogs/MakeSelection.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/dialogs/MessageInputBox.h"
#include "gameCore/ui/dialogs/Waitting.h"
#include "gameCore/ui/tips/PointerTips.h"
#include "sandbox/world/Role.h"
#include "support/core/LogCapture.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"
#include "support/game/WindowTour.h"
#include "support/game/WorldTest.h"

namespace {

using namespace support;
using namespace tyrsk;
using testing::IsEmpty;

/// The first player's name begins with this, and so do the names of its family and all texts that it writes.
const std::string kMark = "旧";

const Way kBelongings[] = {
    {"chatStrip", "ChatView/input=旧话", "发送", "ChatView/input=旧稿"},
    {"btnGuild", "GuildListView/创建宗门", "inputName=故宗", "GuildCreateView/创建", "tabHeads/概况", "Button_editor",
     "inputTenet=旧训", "确定", "tabHeads/成员"},
};

bool ContainsAny(const std::string& text, std::initializer_list<const char*> fragments) {
    return std::ranges::any_of(fragments, [&](const char* each) { return text.find(each) != std::string::npos; });
}

class EveryWindowTest : public PlayTest {
protected:
    EveryWindowTest() { server.recording = false; }

    /// Plays as the first player: opens the everyday windows, writes texts and founds a guild.
    void PlayAsFirst() {
        sandbox::Role& first = LeaderOf(*this, "old");
        for (sandbox::Role* disciple : first.disciples) Mark(*disciple);
        Mark(first);
        EnterGame(*this, "old");
        Tour(*this, EverydayWays());
        Tour(*this, kBelongings);
        ASSERT_THAT(Traces(), testing::Not(IsEmpty()));
    }

    static void Mark(sandbox::Role& role) { role.record.szName = role.name.insert(0, kMark); }

    /// Returns the labels on the screen that contain the mark. Skips the lists of guilds, because every player may see
    /// their leaders' names.
    static std::set<std::string> Traces() {
        std::set<std::string> traces;
        for (const Scene* scene : {&Scene::Current(), &Scene::Lasting()}) {
            for (Node* root : scene->Roots()) {
                for (const Label* label : root->AllInChildren<Label>()) {
                    if (label->Text().find(kMark) == std::string::npos) continue;
                    const std::string path = label->GetNode()->Path();
                    if (!ContainsAny(path, {"GuildListView", "diplomacyList"}))
                        traces.insert(path + ": " + label->Text());
                }
            }
        }
        return traces;
    }

    void ExpectNoTraceForSecond() {
        std::set<std::string> traces = Traces();
        EnterGame(*this, "su");
        EXPECT_THAT(OpenWindows(), IsEmpty());
        Tour(*this, EverydayWays(), [&](const std::string&) { traces.merge(Traces()); });
        EXPECT_THAT(traces, IsEmpty());
    }

    /// Opens the everyday windows that need no certain map and change nothing, and returns the texts on the screen
    /// after each step.
    std::map<std::string, std::string> ReadWindows() {
        const std::regex kDate("第\\d+年 ?\\d+月 ?(\\d+天|.{3}旬)");  // dates, because time passes during the test
        std::map<std::string, std::string> texts;
        for (const Way& way : EverydayWays()) {
            const auto bars = [](const std::string& step) {
                return ContainsAny(step, {"/gm", "btnEnter", "btnSwitchMode", "GuildListView", "解散宗门"});
            };
            if (std::ranges::any_of(way, bars)) continue;
            std::string taken;
            Tour(*this, {&way, 1}, [&](const std::string& step) {
                taken += step + ", ";
                for (const std::string& window : OpenWindows()) {
                    const bool varies = ContainsAny(window, {"SceneMapView", "FriendRecommendView", "TradingView"});
                    texts[taken + window] = varies ? "open" : std::regex_replace(TextOf(window), kDate, "");
                }
            });
        }
        return texts;
    }
};

TEST_F(EveryWindowTest, NoWindowShowsDataOfThePreviousAccount) {
    PlayAsFirst();
    Tour(*this, FatefulWays());
    Follow(*this, Way{"TeamSidePanel/创建队伍", "TeamView/btnClose"});
    OpenSettings(*this, "系统");
    LogOut(*this);
    ExpectNoTraceForSecond();
}

TEST_F(EveryWindowTest, NoWindowShowsOldDataAfterALostConnectionWithOpenDialogs) {
    PlayAsFirst();
    for (const std::string text : {"旧问", "旧问二"}) {
        MessageBox::Show(text);
        MessageInputBox::Show(text, "确定", "取消", {});
        MakeSelection::Show(text, {"是"}, {});
    }
    DescView::Show("旧说明");
    Raise(TooltipWanted{"旧物", "", {}});
    Waitting::Start("an answer", 60);

    zevrin::LogCapture log;
    log.AllowError("OnNetError");
    log.AllowError("SocketError");
    server.Latest()->Cut();
    Advance(1);
    Click("MessageBoxView/确定");
    WaitFor("AccountView", 30);
    Advance(2);
    ExpectNoTraceForSecond();
}

TEST_F(EveryWindowTest, AllWindowsShowTheSameAfterAChangeOfServer) {
    constexpr int32_t kCrossMap = 1003;
    EnterGame(*this);
    Tour(*this, kBelongings);
    ReadWindows();  // creates windows that are created only once
    const auto before = ReadWindows();
    WorldTest::World().SendGotoCrossServMap(std::to_string(kCrossMap));
    WaitForMap(*this, kCrossMap);
    auto after = ReadWindows();
    for (const auto& [where, text] : before) EXPECT_EQ(after[where], text) << where;
}

TEST_F(EveryWindowTest, EveryWindowOpenedByItsNameCanBeClosed) {
    EnterGame(*this);
    zevrin::LogCapture log;
    for (const char* refusal : {"the root has no GameView", "failed!", "无法打开"}) log.AllowError(refusal);
    for (const std::string& path : Files::ListBelow(SourcePath("content/layouts"))) {
        const std::string name = Paths::Stem(path);
        if (!name.ends_with("View")) continue;
        SCOPED_TRACE(name);
        GameUI::Open(name);
        FinishLoading(*this);
        CloseWindows(*this);
    }
}

}  // namespace
