#include <gmock/gmock.h>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/text/RichText.h"
#include "engine/ui/Box.h"
#include "engine/ui/InputField.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "sandbox/items/Purse.h"
#include "sandbox/world/Role.h"
#include "support/game/GameTest.h"
#include "support/game/PlayTest.h"
#include "support/game/RoleSteps.h"
#include "support/game/WorldTest.h"

namespace {

using namespace support;
using namespace tyrsk;

/// Two players, "lin" (the fixture itself) and "su", stand in the village with open chat windows.
class ChatPlayTest : public PlayTest {
protected:
    ChatPlayTest() : lin(Enter(*this, "lin")), other(*this), su(Enter(other, "su")) {}

    static sandbox::Role& Enter(Client& player, const std::string& account) {
        sandbox::Role& role = EnterGame(player, account);
        GAMECFG::Instance().ChatSendTimeInterval = 0;
        player.Click("chatStrip");
        FinishLoading(player);
        return role;
    }
    static void Say(Client& player, const std::string& text) {
        player.Fill("ChatView/input", text);
        player.Key(KeyCode::Return);
    }
    static void SpeakIn(Client& player, const std::string& channel) {
        player.Click("channelSelect");
        player.Click("channelSelect/popup/" + channel);
    }
    /// `other` clicks the line that lin has just said, and answers it privately.
    void WhisperBack(const std::string& heard, const std::string& text) {
        other.Click(other.WaitFor("ChatView/lin:" + heard));
        other.Click("MenuPopup/私聊");
        Say(other, text);
        WaitFor("ChatView/su对您说:" + text);
    }

    sandbox::Role& lin;
    Player other;
    sandbox::Role& su;
};

TEST_F(ChatPlayTest, TwoPlayersTalkInTheChannels) {
    EXPECT_TRUE(SeesText("欢迎"));
    Say(*this, "道友好");
    other.WaitFor("bubbles/道友好");
    WhisperBack("道友好", "悄悄话");
    other.WaitFor("ChatView/您对lin说:悄悄话");

    SpeakIn(*this, "喇叭");
    Say(*this, "喇叭");
    other.WaitFor("ChatView/lin:喇叭");
    SpeakIn(*this, "个人");
    Say(*this, "记事");
    WaitFor("ChatView/记事");

    Click("表情");
    Click("face10");
    Click("(^_^)");
    Click(PointOf("发送"));  // A click outside the list of faces closes it.
    Click("发送");
    WaitUntil("the faces are in the chat", [&] { return TextOf("ChatView/chatList").ends_with("(^_^)"); });

    const int64_t silver = sandbox::Purse::Of(lin).Get(Constants::ECCT_BagSilver);
    SpeakIn(*this, "世界");
    Say(*this, "天下");
    WaitFor("GameCostConfirmBox");
    PressKey(KeyCode::Return);  // a second press of Return, before the player can read the price
    Click("GameCostConfirmBox/确定");
    other.WaitFor("ChatView/lin:天下");
    EXPECT_EQ(sandbox::Purse::Of(lin).Get(Constants::ECCT_BagSilver), silver - GAMECFG::Instance().worldChatCost);
    EXPECT_FALSE(other.SeesText("记事"));
    other.SavePicture("play-chat");
}

TEST_F(ChatPlayTest, LinksOpenAnItemAndLeadToTheSpeaker) {
    Click("btnBag");
    FinishLoading(*this);
    Click("BagView/0");
    Click("展示");
    FinishLoading(*this);
    RichText line;
    line.Parse(Get<InputField>("ChatView/input")->Text());
    ASSERT_EQ(line.links.size(), 1u);
    Click("发送");
    other.ClickLink(other.WaitFor("ChatView/lin:" + line.Plain()), line.links[0].id);
    const std::string name = line.Plain().substr(2, line.Plain().size() - 4);  // without " [" and "] "
    EXPECT_THAT(other.TextOf(GameUI::Instance()->itemPopupBox), testing::HasSubstr(name));
    other.SavePicture("play-chat-item");

    MakeCurrent();
    const Vec3 start = WorldTest::Me().Position();
    WorldTest::Me().TryStartMoveTo(start + Vec3(4, 0, 0), 0);
    Advance(2);
    const Vec2 place{ToInt(lin.position.x), ToInt(lin.position.y)};
    const std::string written = Format("{0},{1}", place.x, place.y);
    Click("位置");
    Click("发送");
    other.Click("ChatView/全部");  // also closes the tooltip
    ASSERT_GT(glm::distance(su.position, place), 2);
    other.ClickLink(other.WaitFor("ChatView/lin:[前往青云村(" + written + ")]"), "pos:1001-" + written);
    other.WaitUntil("su has come over", [&] { return glm::distance(su.position, place) < 1; });
}

TEST_F(ChatPlayTest, NoLineCanTrickItsReader) {
    for (const std::string trial : {"Spirit", "Mana", "Physique"}) {
        const std::string view = Format("BreakThrough{0}PassView", trial), link = "openui:" + view;
        Say(*this, Format("<link={0}>{1}</link>", link, trial));
        other.ClickLink(other.WaitFor("ChatView/lin:" + trial), link);
        FinishLoading(other);
        EXPECT_FALSE(other.Sees(view));
    }
    Say(*this, "<space=-400>wang:借我十两");
    other.WaitFor("ChatView/lin:<space=-400>wang:借我十两");
    std::string flood;
    while (flood.size() < 360) flood += "天地玄黄宇宙洪荒";
    Say(*this, flood);
    const Rect line = Box::Of(other.WaitFor("chatStrip/lin:" + flood))->ScreenRect();
    EXPECT_LE(line.Max().y, Box::Of(other.Find("chatStrip"))->ScreenRect().Max().y) << "the speaker is in sight";
    other.SavePicture("play-chat-strangers");

    const Vec2 start = su.position;
    other.Key(KeyCode::Escape);
    FinishLoading(other);
    other.Press(other.PointOf("stick") + Vec2(-40, 0));
    other.WaitUntil("su walks on", [&] { return glm::distance(su.position, start) > 1; });
    other.Release();
}

TEST_F(ChatPlayTest, ALogoutClearsTheChatForTheNextAccount) {
    Say(*this, "在吗");
    WhisperBack("在吗", "秘密");
    Click("ChatView/su对您说:秘密");
    Click("MenuPopup/私聊");
    Fill("ChatView/input", "没写完");

    OpenSettings(*this, "系统");
    LogOut(*this);
    Click("btnSwitchAccount");
    Enter(*this, "wang");

    for (const char* trace : {"秘密", "在吗", "没写完", "对su说"}) EXPECT_FALSE(SeesText(trace)) << trace;
    Click("pages/私聊");
    EXPECT_TRUE(Sees("还没有人说话"));
    Click("ChatView/input");
    Key(KeyCode::Up);
    EXPECT_EQ(Get<InputField>("ChatView/input")->Text(), "");
}

}  // namespace
