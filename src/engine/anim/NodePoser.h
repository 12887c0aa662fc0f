#pragma once

#include <optional>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "engine/scene/Math.h"

namespace engine {

class Node;
struct AnimationClip;
struct AnimatorController;

/// Puts the clips of a controller onto nodes. What no clip sets goes back to how the node was found. Only changes are
/// written, and positions are moved by their difference, so a node that its anchors move stays in step.
class NodePoser {
public:
    /// A path that leads nowhere is logged and its tracks are passed over.
    NodePoser(Node& root, const AnimatorController& controller);

    /// A later clip wins where two set the same thing.
    void Add(const AnimationClip& clip, float position);
    /// Applies what was added since the last call.
    void Apply();

private:
    struct Pose {
        Vec2 offset{};
        float angle = 0;
        Vec2 scale{1};
        std::optional<float> alpha;
        std::optional<bool> active;
    };
    struct Target {
        zevrin::Ref<Node> node;
        Quat restRotation = kNoRotation;
        Vec3 restScale{1};
        float restAlpha = 1;
        bool restActive = true;
        Pose wanted, applied;
    };

    static void Apply(Target& target, Node& node);

    std::vector<Target> targets_;
};

}  // namespace engine
