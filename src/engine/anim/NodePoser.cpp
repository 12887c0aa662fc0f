/*
 * Animates nodes in two steps. Add only samples a clip's tracks into the wanted poses of their
 * targets; Apply then compares these with the poses it applied last time and changes the nodes
 * where they differ. Each Apply empties the wanted poses, so a clip has to be added again before
 * every Apply for as long as it should have an effect.
 */
#include "engine/anim/NodePoser.h"

#include <utility>

#include "Zevrin.CoreModule/Logger.h"
#include "engine/anim/AnimatorController.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "engine/ui/BoxGroup.h"

namespace engine {
namespace {

float& AlphaOf(Node& node) {
    // A sprite's own alpha comes first. Only a node without a sprite gets a group, and only once a
    // clip changes its alpha.
    if (SpriteRenderer* sprite = node.Get<SpriteRenderer>()) return sprite->color.a;
    return node.GetOrAdd<BoxGroup>()->alpha;
}

}  // namespace

NodePoser::NodePoser(Node& root, const AnimatorController& controller) {
    for (const AnimatorController::Target& path : controller.targets) {
        Node* node = path.name == "." ? &root : root.Find(path.name);
        if (!node) Logger::Error("The animator on {0} has no node '{1}'", root.Path(), path.name);
        // A missing node still takes up an entry, because tracks refer to targets by index.
        targets.push_back(node ? Target{node, node->LocalRotation(), node->LocalScale()} : Target{});
    }
}

void NodePoser::Add(const AnimationClip& clip, float position) {
    for (const Track& track : clip.tracks) {
        Pose& pose = targets[track.target].wanted;
        const float value = track.Sample(position);
        switch (track.channel) {
            case Track::Channel::X: pose.offset.x = value; break;
            case Track::Channel::Y: pose.offset.y = value; break;
            case Track::Channel::Angle: pose.angle = value; break;
            case Track::Channel::Scale: pose.scale = Vec2(value); break;
            case Track::Channel::ScaleX: pose.scale.x = value; break;
            case Track::Channel::ScaleY: pose.scale.y = value; break;
            case Track::Channel::Alpha: pose.alpha = value; break;
            case Track::Channel::Active: pose.active = value != 0; break;
        }
    }
}

void NodePoser::Apply() {
    for (Target& target : targets) {
        if (Node* node = target.node.Get()) Apply(target, *node);
    }
}

void NodePoser::Apply(Target& target, Node& node) {
    const Pose now = std::exchange(target.wanted, {});
    const Pose before = std::exchange(target.applied, now);
    // With offsets of 3 before and 5 now, the node moves by 2 from wherever it is; once no clip
    // sets the offset, it moves back by 5.
    if (now.offset != before.offset) node.SetLocalPosition(node.LocalPosition() + Vec3(now.offset - before.offset, 0));
    if (now.angle != before.angle) node.SetLocalRotation(target.restRotation * Euler(0, 0, now.angle));
    if (now.scale != before.scale) node.SetLocalScale(target.restScale * Vec3(now.scale, 1));
    if (now.alpha != before.alpha) {
        float& alpha = AlphaOf(node);
        // A clip takes over the alpha here, so this is the last moment to read the value that
        // returns afterwards.
        if (!before.alpha) target.restAlpha = alpha;
        alpha = now.alpha.value_or(target.restAlpha);
    }
    if (now.active != before.active) {
        if (!before.active) target.restActive = node.IsActive();
        node.SetActive(now.active.value_or(target.restActive));
    }
}

}  // namespace engine
