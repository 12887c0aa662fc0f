/*
 * Copies the pose of a named bone to the node once per frame. OnEnable looks for a skeleton under
 * the parent and registers with AnimationSystem, which then calls Follow after the skeletons and
 * animators.
 */
#include "engine/anim/BoneFollower.h"

#include <cmath>

#include "engine/anim/AnimationSystem.h"
#include "engine/anim/SkeletonHolder.h"
#include "engine/layout/Element.h"
#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(BoneFollower, Component) {
    FIELD(bone);
}

ELEMENT(BoneFollower) {
    element.Add<BoneFollower>();
}

void BoneFollower::OnEnable() {
    Node* parent = GetNode()->Parent();
    SkeletonHolder* holder = parent ? parent->FindInChildren<SkeletonHolder>() : nullptr;
    // Without a skeleton, the node isn't moved until a later enable finds one.
    if (!holder) return;
    const auto& component = dynamic_cast<Component&>(*holder);
    this->holder = {holder, Lifetime(&component)};
    skeletonNode = component.GetNode();
    AnimationSystem::Instance().followers.Add(this);
}

void BoneFollower::OnDisable() {
    if (AnimationSystem* system = AnimationSystem::TryInstance()) system->followers.Remove(this);
}

void BoneFollower::Follow() {
    const SkeletonHolder* holder = this->holder.Get();
    const int index = holder && holder->GetSkeletonData() ? holder->GetSkeletonData()->FindBone(bone) : -1;
    if (index < 0) return;

    const Frame2D frame = holder->GetSkeleton().Pose().Bone(size_t(index));
    // A quaternion takes half the angle: an x axis of (0, 1) is at 90 degrees, so w and z are both
    // about 0.707.
    const float halfAngle = std::atan2(frame.xAxis.y, frame.xAxis.x) / 2;
    Vec3 position{holder->OriginInNode() + frame.origin * holder->UnitsPerPoint(), 0};
    Quat rotation{std::cos(halfAngle), 0, 0, std::sin(halfAngle)};
    Node& node = *GetNode();
    // For a sibling, apply the skeleton node's scale, rotation and position to get into the
    // parent's space.
    if (node.Parent() != skeletonNode) {
        position =
            skeletonNode->LocalPosition() + skeletonNode->LocalRotation() * (skeletonNode->LocalScale() * position);
        rotation = skeletonNode->LocalRotation() * rotation;
    }
    node.SetLocalPosition(position);
    node.SetLocalRotation(rotation);
}

}  // namespace engine
