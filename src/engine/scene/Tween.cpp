/*
 * Changes a value over time by calling `apply` with an eased fraction in each frame. LocalMoveY
 * and Scale read their starting value when they are called, and Start hands the tween to the
 * scheduler without applying anything yet. SetEase and OnComplete can therefore be chained onto
 * the returned reference before the first step.
 */
#include "engine/scene/Tween.h"

#include <cmath>
#include <utility>

#include "engine/scene/Node.h"
#include "engine/scene/Scheduler.h"

namespace engine {
namespace {

float Quadratic(float t) {
    return t * t;
}

float Cubic(float t) {
    return t * t * t;
}

float Sine(float t) {
    return 1 - std::cos(t * kPi / 2);
}

float Back(float t) {
    constexpr float kOvershoot = 1.70158f;  // overshoots by a tenth of the distance
    return t * t * ((kOvershoot + 1) * t - kOvershoot);
}

// Mirrors a curve so that it slows down at the end: Quadratic at 0.25 gives 1 - 0.75 * 0.75 =
// 0.4375.
float Out(float (*in)(float), float t) {
    return 1 - in(1 - t);
}

float InOut(float (*in)(float), float t) {
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

/// Interpolates without clamping `t`, for curves that overshoot. Exact at both ends.
template <class T>
T Mix(const T& from, const T& to, float t) {
    return from * (1 - t) + to * t;
}

}  // namespace

float Eased(Ease ease, float t) {
    // The ends bypass the curves, so rounding, as in the cosine, cannot leave a tween slightly off
    // its target. The negated test also catches NaN.
    if (!(t > 0 && t < 1)) return Clamp01(t);
    switch (ease) {
        case Ease::Linear: return t;
        case Ease::InQuad: return Quadratic(t);
        case Ease::InOutQuad: return InOut(Quadratic, t);
        case Ease::InCubic: return Cubic(t);
        case Ease::OutCubic: return Out(Cubic, t);
        case Ease::InOutCubic: return InOut(Cubic, t);
        case Ease::InSine: return Sine(t);
        case Ease::OutSine: return Out(Sine, t);
        case Ease::InOutSine: return InOut(Sine, t);
        case Ease::InBack: return Back(t);
        case Ease::OutBack: return Out(Back, t);
        default: return Out(Quadratic, t);
    }
}

Tween::Tween(const Tracked* owner, float seconds, std::function<void(float)> apply)
    : Task(owner), apply(std::move(apply)), duration(seconds) {}

Tween& Tween::Start(const Tracked* owner, float seconds, std::function<void(float)> apply) {
    return Scheduler::Instance().Add(std::unique_ptr<Tween>(new Tween(owner, seconds, std::move(apply))),
                                     TaskKind::Tween);
}

Tween& Tween::LocalMoveY(Node* node, float y, float seconds) {
    return Value(node, node->LocalPosition().y, y, seconds, [node](float value) {
        // Reads the position anew in each step and replaces only y, so other code can move x and z
        // meanwhile. The node is also the owner, so the captured pointer is not used after the
        // node is gone.
        Vec3 position = node->LocalPosition();
        position.y = value;
        node->SetLocalPosition(position);
    });
}

Tween& Tween::Scale(Node* node, const Vec3& scale, float seconds) {
    return Start(node, seconds, [=, from = node->LocalScale()](float t) { node->SetLocalScale(Mix(from, scale, t)); });
}

Tween& Tween::Value(const Tracked* owner, float from, float to, float seconds, std::function<void(float)> apply) {
    return Start(owner, seconds, [from, to, apply = std::move(apply)](float t) { apply(Mix(from, to, t)); });
}

void Tween::StopAll(const Tracked* owner) {
    Scheduler::Instance().Stop(owner, TaskKind::Tween);
}

Tween& Tween::SetEase(Ease ease) {
    this->ease = ease;
    return *this;
}

Tween& Tween::OnComplete(std::function<void()> action) {
    onComplete = std::move(action);
    return *this;
}

void Tween::Advance(float delta) {
    elapsed += delta;
    // With a duration of 0 the first step is already complete, so the division below is not
    // reached. With a duration of 1 and steps of 0.4, `apply` gets the eased 0.4 and 0.8, and then
    // exactly 1.
    const bool complete = !(elapsed < duration);
    apply(complete ? 1 : Eased(ease, elapsed / duration));
    // `apply` may have stopped the tween or destroyed its owner, and then onComplete must not run.
    if (!complete || !IsRunning()) return;
    Stop();
    if (onComplete) onComplete();
}

}  // namespace engine
