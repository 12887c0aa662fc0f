#pragma once

#include <functional>

#include "engine/scene/Math.h"
#include "engine/scene/Tasks.h"
#include "engine/scene/Values.h"

namespace engine {

class Node;

enum class Ease {
    Unset,  ///< the default: same as OutQuad
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InSine,
    OutSine,
    InOutSine,
    InBack,
    OutBack,
};
ENUM_NAMES(Ease, Unset, Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InSine, OutSine, InOutSine,
           InBack, OutBack)

/// Applies the easing curve to a `t` from 0 to 1. Returns exactly 0 for 0 and 1 for 1.
float Eased(Ease ease, float t);

/// Changes a value gradually from its present value to a target, on active and inactive nodes:
///
///     closing = Tween::Scale(node, Vec3(0), 0.3f).SetEase(Ease::InBack).OnComplete([this] { SetActive(false); });
///
/// To stop the tween later, keep a TaskHandle, not the reference. A node's tweens stop when the node is destroyed.
class Tween final : public Task {
public:
    static Tween& LocalMoveY(Node* node, float y, float seconds);
    static Tween& Scale(Node* node, const Vec3& scale, float seconds);
    /// Calls `apply` in each frame with a number that changes from `from` to `to`.
    static Tween& Value(const Tracked* owner, float from, float to, float seconds, std::function<void(float)> apply);

    /// Stops the tweens of `owner` at their present values, without calling their OnComplete actions.
    static void StopAll(const Tracked* owner);

    Tween& SetEase(Ease ease);
    /// Sets an action that runs after the last value has been applied.
    Tween& OnComplete(std::function<void()> action);

private:
    Tween(const Tracked* owner, float seconds, std::function<void(float)> apply);
    static Tween& Start(const Tracked* owner, float seconds, std::function<void(float)> apply);
    void Advance(float delta) override;

    std::function<void(float)> apply;
    std::function<void()> onComplete;
    float duration;
    float elapsed = 0;
    Ease ease = Ease::Unset;
};

}  // namespace engine
