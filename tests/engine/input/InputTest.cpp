#include "engine/input/Input.h"

#include <gtest/gtest.h>

#include "engine/scene/Engine.h"

namespace engine {
namespace {

using Type = InputEvent::Type;

void NextFrame() {
    Engine::Instance().Step(0.02f);
}

/// Describes a key by the letters D (pressed in this frame), H (held) and U (released in this frame), with "-" in place
/// of each that is false.
std::string StateOf(KeyCode key) {
    return {Input::GetKeyDown(key) ? 'D' : '-', Input::GetKey(key) ? 'H' : '-', Input::GetKeyUp(key) ? 'U' : '-'};
}

TEST(InputTest, AKeyChangesOnlyBetweenFrames) {
    Input::FeedKeyDown(KeyCode::Control);
    Input::FeedKeyDown(KeyCode::V);
    EXPECT_EQ(StateOf(KeyCode::V), "---");
    NextFrame();
    EXPECT_EQ(StateOf(KeyCode::V), "DH-");
    EXPECT_TRUE(Input::Events().back().control);

    Input::FeedKeyDown(KeyCode::V);
    NextFrame();
    EXPECT_EQ(StateOf(KeyCode::V), "-H-");
    EXPECT_TRUE(Input::Events().back().repeat);

    Input::FeedKeyUp(KeyCode::V);
    Input::FeedPointerDown({5, 6}, MouseButton::Right);
    Input::FeedPointerUp({5, 6}, MouseButton::Right);
    Input::FeedKeyDown(KeyCode(9999));
    NextFrame();
    EXPECT_EQ(StateOf(KeyCode::V), "--U");
    EXPECT_EQ(StateOf(KeyCode::Mouse1), "D-U");
    EXPECT_EQ(StateOf(KeyCode(9999)), "---");
}

TEST(InputTest, TracksEachFingerSeparately) {
    Input::FeedPointerDown({10, 10}, MouseButton::Left, 0);
    Input::FeedPointerDown({90, 90}, MouseButton::Left, 1);
    NextFrame();
    EXPECT_TRUE(Input::GetMouseButtonDown(MouseButton::Left));

    Input::FeedPointerMove({95, 80}, 1);
    Input::FeedPointerUp({10, 10}, MouseButton::Left, 0);
    NextFrame();
    ASSERT_EQ(Input::Touches().size(), 2u);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Ended);
    EXPECT_EQ(Input::Touches()[1].delta, Vec2(5, -10));
    EXPECT_EQ(Input::MousePosition(), Vec2(10, 10));

    NextFrame();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Stationary);
}

TEST(InputTest, JoinsOnlyMovesThatFollowEachOther) {
    const auto moveTo = [](float end) {
        for (float x = end - 9; x <= end; ++x) Input::FeedPointerMove({x, 0});
    };
    moveTo(10);
    Input::FeedPointerDown({10, 0});
    moveTo(20);
    Input::FeedWheel({20, 0}, {0, 1});
    moveTo(30);
    Input::FeedPointerMove({5, 5}, 0);
    moveTo(40);
    Input::FeedPointerUp({40, 0});
    moveTo(50);
    NextFrame();

    std::vector<float> places;
    for (const InputEvent& event : Input::Events()) places.push_back(event.position.x);
    EXPECT_EQ(places, (std::vector<float>{10, 10, 20, 20, 30, 40, 40, 50}));
    EXPECT_EQ(Input::MouseDelta(), Vec2(50, 0));
}

TEST(InputTest, LosingTheFocusReleasesEverythingWithoutAClick) {
    Input::FeedKeyDown(KeyCode::W);
    Input::FeedPointerDown({1, 1});
    Input::FeedPointerDown({2, 2}, MouseButton::Left, 0);
    NextFrame();
    Input::FeedFocusLost();
    Input::FeedPointerUp({1, 1});
    NextFrame();

    std::vector<Type> types;
    for (const InputEvent& event : Input::Events()) types.push_back(event.type);
    EXPECT_EQ(types, (std::vector{Type::PointerCancel, Type::PointerCancel, Type::KeyUp}));
    EXPECT_FALSE(Input::AnyKey());
    EXPECT_FALSE(Input::GetMouseButton(MouseButton::Left));
}

TEST(InputTest, ReturnHasNoEffectTogetherWithAlt) {
    Input::FeedKeyDown(KeyCode::Alt);
    Input::FeedKeyDown(KeyCode::Return);
    Input::FeedKeyUp(KeyCode::Alt);
    Input::FeedKeyDown(KeyCode::Return);  // the keyboard repeats the key that is still held
    NextFrame();
    EXPECT_EQ(StateOf(KeyCode::Return), "---");
    EXPECT_EQ(Input::Events().size(), 2u);

    Input::FeedKeyUp(KeyCode::Return);
    Input::FeedKeyDown(KeyCode::Return);
    NextFrame();
    EXPECT_EQ(StateOf(KeyCode::Return), "DH-");
}

}  // namespace
}  // namespace engine
