#pragma once

#include <functional>

#include "engine/scene/Math.h"
#include "engine/scene/Tasks.h"
#include "engine/scene/Values.h"

namespace engine {

class Node;

enum class Ease {
    Unset,  ///< the default, OutQuad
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

/// Maps 0..1 onto the curve, with 0 and 1 exact.
float Eased(Ease ease, float t);

/// Moves a value from where it is now to a goal, on active and inactive nodes alike:
///
///     closing = Tween::Scale(node, Vec3(0), 0.3f).SetEase(Ease::InBack).OnComplete([this] { SetActive(false); });
///
/// Keep a TaskHandle, not the reference. The tweens of a node are owned by that node.
class Tween final : public Task {
public:
    static Tween& LocalMoveY(Node* node, float y, float seconds);
    static Tween& Scale(Node* node, const Vec3& scale, float seconds);
    /// Hands `apply` a number that goes from `from` to `to`.
    static Tween& Value(const Tracked* owner, float from, float to, float seconds, std::function<void(float)> apply);

    /// Stops the tweens of `owner` where they are, without their completions.
    static void StopAll(const Tracked* owner);

    Tween& SetEase(Ease ease);
    /// Runs after the last value has been applied.
    Tween& OnComplete(std::function<void()> action);

private:
    Tween(const Tracked* owner, float seconds, std::function<void(float)> apply);
    static Tween& Start(const Tracked* owner, float seconds, std::function<void(float)> apply);
    void Advance(float delta) override;

    std::function<void(float)> apply_;
    std::function<void()> onComplete_;
    float duration_;
    float elapsed_ = 0;
    Ease ease_ = Ease::Unset;
};

}  // namespace engine
