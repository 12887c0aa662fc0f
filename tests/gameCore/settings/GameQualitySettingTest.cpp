#include "gameCore/data/settings/GameQualitySetting.h"

#include <SDL_stdinc.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/AppInitialization.h"
#include "engine/render/Display.h"
#include "engine/render/Screen.h"
#include "engine/system/Graphics.h"
#include "engine/system/Platform.h"
#include "engine/system/Preferences.h"
#include "engine/system/SaveQueue.h"
#include "support/core/TestPaths.h"

namespace {

using namespace tyrsk;

class GameQualitySettingTest : public testing::Test {
protected:
    GameQualitySettingTest() { Platform::Instance().configFolder = folder.Path(); }
    support::TempFolder folder;
};

TEST_F(GameQualitySettingTest, ALevelReducesTheResolutionButKeepsTheAspectRatio) {
    const struct {
        Vec2 screen;
        int level;
        Vec2 expected;
    } cases[] = {
        {{2400, 1080}, 2, {1600, 720}}, {{2400, 1080}, 3, {2400, 1080}}, {{2400, 1080}, 1, {1422, 640}},
        {{2048, 1536}, 2, {1280, 960}}, {{1280, 720}, 9, {1280, 720}},   {{2400, 1080}, 0, {2400, 1080}},
    };
    for (const auto& [screen, level, expected] : cases) {
        Screen::SetResolution(int(screen.x), int(screen.y));
        EXPECT_TRUE(GameQualitySetting::SetResolutionLevel(level, true));
        EXPECT_EQ(Screen::Size(), expected) << "level " << level;
        EXPECT_EQ(Screen::IsFullScreen(), expected != screen);
    }
}

TEST_F(GameQualitySettingTest, StoredLevelsAreUsedAtTheNextStart) {
    EXPECT_EQ(GameQualitySetting::GetResolutionLevel(), 2);
    EXPECT_FALSE(GameQualitySetting::SetResolutionLevel(2, false));
    EXPECT_FALSE(Preferences::Has("ResolutionLevel"));
    GameQualitySetting::SetResolutionLevel(1, false);
    GameQualitySetting::SetQualityLevel(1, false);
    EXPECT_EQ(Screen::Height(), 720);
    EXPECT_NE(Screen::QualityLevel(), 1);
    SaveQueue::Instance().Finish();

    const Runtime nextStart;
    Platform::Instance().configFolder = folder.Path();
    Platform::Instance().kind = PlatformKind::Android;
    AppInitialization::InitGameScreenQuality();
    EXPECT_EQ(Screen::Size(), Vec2(1137, 640));
    EXPECT_EQ(Screen::QualityLevel(), 1);

    const Runtime onTheDesktop;
    Platform::Instance().configFolder = folder.Path();
    AppInitialization::InitGameScreenQuality();
    EXPECT_EQ(Screen::Size(), Vec2(960, 640));
    EXPECT_FALSE(Screen::IsFullScreen());
}

TEST_F(GameQualitySettingTest, TheHelperSetsExactSizesAndReturnsToTheFirst) {
    Screen::SetResolution(1500, 1000);
    EXPECT_THAT(QualitySettingHelper::ScreenResolutionName(),
                testing::ElementsAre("全屏", "960x640", "1280x720", "1920x1080"));
    QualitySettingHelper::SetResolutionLevel(3, false, true);
    EXPECT_EQ(Screen::Size(), Vec2(1920, 1080));
    QualitySettingHelper::SetResolutionLevel(0, true, true);
    EXPECT_EQ(Screen::Size(), Vec2(1500, 1000));
    EXPECT_TRUE(Screen::IsFullScreen());
}

TEST_F(GameQualitySettingTest, OnlyResolutionsThatFitTheDesktopAreOffered) {
    Preferences::SetInt("ResolutionLevel", 3);
    AppInitialization::InitGameScreenQuality();
    SDL_setenv("SDL_VIDEODRIVER", Graphics::kOffscreenVideo, 1);
    Display::Instance().OpenWindow({.title = "test", .vsync = false});
    constexpr float kFrame = 40;  // Only Linux draws without a frame around the window.
    EXPECT_NEAR(Screen::Width(), 1024, kFrame);
    EXPECT_NEAR(Screen::Height(), 768, kFrame);
    EXPECT_THAT(QualitySettingHelper::ScreenResolutionName(), testing::ElementsAre("全屏", "960x640"));
}

}  // namespace
