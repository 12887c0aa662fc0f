/*
 * Checks work that spreads over frames: timers, routines, tweens, and the curves that give values
 * over time. The routines here log letters, call an action in each frame or wait for another
 * routine. The tests then look at which owner or event ends a task, and whether anything still
 * runs after that.
 */
#include <gmock/gmock.h>

#include "Probe.h"
#include "Zevrin.CoreModule/Errors.h"
#include "engine/scene/Curve.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include "support/core/LogCapture.h"

namespace engine {
namespace {

Routine Inner(std::string* log) {
    *log += "b";
    co_await Seconds(0.25f);
    *log += "c";
}

Routine Outer(std::string* log, const bool* go) {
    *log += "a";
    co_await Inner(log);
    *log += "d";
    co_await Until([go] { return *go; });
    *log += "e";
    co_await NextFrame();
    *log += "f";
}

/// Calls `action` in each frame. Holds `token` until the routine ends or is destroyed.
Routine EachFrame(std::function<void()> action, std::shared_ptr<int> token = nullptr) {
    for (;;) {
        // Waits before the first call, so starting the routine does not yet run the action.
        co_await NextFrame();
        action();
    }
}

// Meant for an inner routine that never finishes normally; getting past the wait is a failure.
Routine Await(Routine inner) {
    co_await inner;
    ADD_FAILURE();
}

TEST(Tasks, TimersFollowGameTime) {
    int once = 0;
    Probe* owner = Probe::On("a");
    owner->SetActive(false);
    owner->After(0.5f, [&] { ++once; });
    TaskHandle stopped = CallAfter(owner, 0.375f, [] { ADD_FAILURE(); });
    // One frame with two arguments. The timer of 0.5 has not fired afterwards, so timers count the
    // 0.25 and not the 100.
    Engine::Instance().Step(0.25f, 100);
    EXPECT_EQ(once, 0);
    // At 0.25 this timer was not yet due; the next frame would have reached its 0.375.
    stopped.Stop();
    Step(0.25f, 5);
    EXPECT_EQ(once, 1);
}

TEST(Tasks, ARoutineRunsAtOnceAndThenWaits) {
    std::string log;
    bool go = false;
    const TaskHandle routine = RunRoutine(nullptr, Outer(&log, &go));
    for (int frame = 0; frame < 6; ++frame) {
        log += "|";
        go = frame >= 4;
        Step(0.1f);
    }
    // Each bar starts a frame. The wait of 0.25 ends in the third, at 0.3; the condition holds
    // from the fifth, and NextFrame moves the last letter to the sixth.
    EXPECT_EQ(log, "ab|||cd||e|f");
    EXPECT_FALSE(routine.IsRunning());
}

TEST(Tasks, TasksEndWhenTheirOwnerIsDestroyed) {
    Probe* owner = Probe::On("a");
    const auto token = std::make_shared<int>();
    const auto fail = [token] { ADD_FAILURE(); };
    // The first task destroys the owner in the same frame in which the other tasks would run.
    owner->StartRoutine(EachFrame([owner] { owner->GetNode()->Destroy(); }, token));
    owner->After(0, fail);
    RunRoutine(owner, Await(EachFrame(fail)));
    Tween::Scale(owner->GetNode(), Vec3(0), 0.05f).OnComplete(fail);
    Step();
    // What remains is the local token and the copy inside fail. A higher count would mean that an
    // ended task still holds its function.
    EXPECT_EQ(token.use_count(), 2);
}

// StartRoutine binds a routine to the active state of the component, RunRoutine only to the
// owner's life. Activating the parent again does not revive the first.
TEST(Tasks, DeactivationEndsOnlyTheComponentsOwnRoutines) {
    Node* parent = Node::Create("parent");
    Probe* owner = Probe::On("a", parent);
    const TaskHandle own = owner->StartRoutine(EachFrame([] {}));
    const TaskHandle lasting = RunRoutine(owner, EachFrame([] {}));
    parent->SetActive(false);
    parent->SetActive(true);
    EXPECT_FALSE(own.IsRunning());
    EXPECT_TRUE(lasting.IsRunning());
}

TEST(Tasks, AnExceptionAlsoEndsTheRoutinesThatWait) {
    LogCapture log;
    const TaskHandle routine = RunRoutine(nullptr, Await(EachFrame([] { throw ArgumentError("boom"); })));
    Step(0.1f, 2);
    // Two frames but one error: the routine that threw does not run again.
    EXPECT_EQ(log.TakeErrors().size(), 1u);
    EXPECT_FALSE(routine.IsRunning());
}

TEST(Tween, RunsOnAnInactiveNodeAndEndsExactlyAtItsTarget) {
    Node* node = Node::Create("view");
    node->SetActive(false);
    node->SetLocalPosition({7, 0.3f, 0});
    int completions = 0;
    Tween::LocalMoveY(node, 100.1f, 1).OnComplete([&] { ++completions; });
    Step(0.5f);
    // By default the tween eases out: half the time covers three quarters of the way, 0.3 + 0.75 *
    // 99.8 = 75.15.
    EXPECT_NEAR(node->LocalPosition().y, 75.15f, 0.01f);
    Step(0.4f, 3);
    // The frames overshoot the end, yet the comparison is exact: the last value is the target
    // itself.
    EXPECT_EQ(node->LocalPosition(), Vec3(7, 100.1f, 0));
    EXPECT_EQ(completions, 1);

    Tween::Scale(node, Vec3(3), 1).SetEase(Ease::Linear).OnComplete([&] { ++completions; });
    Step(0.5f);
    Tween::StopAll(node);
    Step(1);
    // Stopping leaves the scale where it was, halfway from 1 to 3, and does not count as
    // completion.
    EXPECT_EQ(node->LocalScale(), Vec3(2));
    EXPECT_EQ(completions, 1);
}

TEST(Curve, InterpolatesBetweenItsKeys) {
    // The keys are out of order on purpose and must be sorted. Times outside them give the nearest
    // key's value.
    const Curve straight = Parse<Curve>("1 10, 0 0, 3 0");
    const Curve smooth = Parse<Curve>("smooth 0 0, 1 10");
    const std::tuple<const Curve*, float, float> cases[] = {
        {&straight, -1, 0}, {&straight, 0.25f, 2.5f},  {&straight, 1, 10}, {&straight, 2.5f, 2.5f},
        {&straight, 9, 0},  {&smooth, 0.25f, 1.5625f}, {&smooth, 0.5f, 5}, {&smooth, 2, 10}};
    for (const auto& [curve, time, value] : cases) EXPECT_NEAR(curve->Evaluate(time), value, 1e-4f) << time;
    EXPECT_EQ(Parse<Gradient>("0 #f00, 1 #00f 0").Evaluate(0.5f), (Color{0.5f, 0, 0.5f, 0.5f}));
}

}  // namespace
}  // namespace engine
