#include "engine/render/Display.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/input/Input.h"
#include "engine/render/MainLoop.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/render/WindowInput.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Time.h"

namespace engine {
namespace {

constexpr Color32 kRed{255, 0, 0, 255};
constexpr Color32 kBlue{0, 0, 255, 255};

/// Covers the screen with a sprite, clipped to the left 40 pixels.
void ShowSprite(const Bitmap& picture) {
    Display::Instance().SetInterfacePainter([sprite = Sprite::Create(picture)](DrawList& list) {
        list.PushClip({0, 0, 40, Screen::Size().y});
        list.AddQuad(&sprite->GetTexture(), Rect::FromMinMax({}, Screen::Size()), sprite->OuterUv(), Color32::White());
        list.PopClip();
    });
}

void OpenUnseenWindow() {
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    Display::Instance().OpenWindow({.title = "test", .vsync = false});
}

void Send(SDL_Event event) {
    ASSERT_EQ(SDL_PushEvent(&event), 1);
}

TEST(DisplayTest, EachRuntimeCapturesItsOwnUprightPicture) {
    Screen::SetResolution(64, 32);
    Bitmap redOverBlue(8, 8, kBlue);
    redOverBlue.Copy(Bitmap(8, 4, kRed), 0, 0);
    ShowSprite(redOverBlue);
    const Bitmap first = Display::Instance().Capture();
    EXPECT_EQ(first.At(0, 0), kRed);
    EXPECT_EQ(first.At(39, 31), kBlue);
    EXPECT_NE(first.At(40, 31), kBlue);
    {
        const zevrin::Runtime other;
        ShowSprite(Bitmap(8, 8, kBlue));
        EXPECT_EQ(Display::Instance().Capture().At(0, 0), kBlue);
    }
    EXPECT_TRUE(Display::Instance().Capture() == first);

    ShowSprite(Bitmap(8, 8, kBlue));  // lands on the page that has been uploaded already
    EXPECT_EQ(Display::Instance().Capture().At(0, 0), kBlue);
}

TEST(DisplayTest, TheWindowSurvivesALostRendererAndFollowsItsSize) {
    OpenUnseenWindow();
    Display& display = Display::Instance();
    ShowSprite(Bitmap(8, 8, kRed));
    display.Present();

    Send({.type = SDL_RENDER_TARGETS_RESET});
    Send({.type = SDL_RENDER_DEVICE_RESET});
    Screen::SetResolution(800, 600);
    EXPECT_TRUE(display.PumpEvents());
    const Bitmap picture = display.Capture();
    EXPECT_EQ(picture.Width(), 800);
    EXPECT_EQ(picture.At(5, 590), kRed);
}

TEST(DisplayTest, OnADenseDisplayThePointerIsMeasuredInPixels) {
    WindowInput input;
    input.Translate({.motion = {.type = SDL_MOUSEMOTION, .x = 30, .y = 20}}, {.size = {2560, 1440}, .density = 2});
    Engine::Instance().Step(0.01f, 0.01f);
    EXPECT_EQ(Input::MousePosition(), Vec2(60, 1400));
}

TEST(DisplayTest, WhatIsComposedInOneFieldDoesNotReachTheNext) {
    OpenUnseenWindow();
    Input::StartTextInput({});
    Display::Instance().PumpEvents();
    Input::StopTextInput();
    Input::StartTextInput({});
    Send({.text = {.type = SDL_TEXTINPUT, .text = "half"}});
    Display::Instance().PumpEvents();
    Engine::Instance().Step(0.01f);
    EXPECT_TRUE(Input::Events().empty());
    EXPECT_TRUE(SDL_IsTextInputActive());
}

TEST(DisplayTest, ASignThatAnInputMethodMakesOfAKeyIsComposed) {
    WindowInput input;
    const auto isComposed = [&](SDL_Keycode key, SDL_Event text) {
        input.Translate({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = key}}}, {});
        input.Translate(text, {});
        Engine::Instance().Step(0.01f);
        return std::ranges::any_of(Input::Events(),
                                   [](const InputEvent& e) { return e.type == InputEvent::Type::Composition; });
    };
    EXPECT_TRUE(isComposed(SDLK_LSHIFT, {.text = {.type = SDL_TEXTINPUT, .text = "！"}}));
    EXPECT_FALSE(isComposed(0x444, {.text = {.type = SDL_TEXTINPUT, .text = "ф"}}));
    EXPECT_FALSE(isComposed(SDLK_LSHIFT, {.text = {.type = SDL_TEXTINPUT, .text = "a"}}))
        << "from a keyboard on the screen";
}

TEST(DisplayTest, WithoutOpenGlTheWindowRefusesToOpen) {
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "software");
    EXPECT_THROW(OpenUnseenWindow(), zevrin::IOError);
    SDL_ResetHint(SDL_HINT_RENDER_DRIVER);
}

TEST(DisplayTest, TheMainLoopFeedsInputKeepsItsCapAndEndsWithTheWindow) {
    OpenUnseenWindow();
    Display::Instance().PumpEvents();
    Send({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 30, .y = 20}});
    std::string held;
    Engine::Instance().AddHook(Phase::Update, nullptr, [&] {
        held += Input::GetMouseButton(MouseButton::Left) ? 'x' : '-';
        if (held.size() == 2) Send({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}});
        if (held.size() == 4) Send({.type = SDL_QUIT});
    });
    RunMainLoop();
    EXPECT_EQ(held, "xx--");
    EXPECT_EQ(Input::MousePosition(), Vec2(30, 700));
    EXPECT_GE(Time::Real(), 3.0f / Screen::kFrameRates.back() - 0.001f);
}

}  // namespace
}  // namespace engine
