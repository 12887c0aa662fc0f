#pragma once

#include <optional>
#include <vector>

#include "Zevrin.CoreModule/Lifetime.h"
#include "engine/scene/Math.h"

namespace engine {

class Node;
struct AnimationClip;
struct AnimatorController;

/// Applies the clips of a controller to nodes. When no clip sets a property any more, the property returns to its
/// original value. Apply writes only values that have changed. It adds the change to a node's present position, so that
/// movements by the layout are kept.
class NodePoser {
public:
    /// If the controller names a node that does not exist, logs an error and ignores the tracks of that node.
    NodePoser(Node& root, const AnimatorController& controller);

    /// If two clips set the same property, the clip added later wins.
    void Add(const AnimationClip& clip, float position);
    /// Applies the clips added since the last call.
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

    std::vector<Target> targets;
};

}  // namespace engine
