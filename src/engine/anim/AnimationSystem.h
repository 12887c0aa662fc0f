#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/render/LiveList.h"

namespace engine {

class Animator;
class BoneFollower;
class SkeletonHolder;

/// In the animation phase of each frame, advances all live skeletons, then all live animators, and then moves the nodes
/// that follow bones.
class AnimationSystem : public zevrin::Singleton<AnimationSystem>, public zevrin::Tracked {
public:
    AnimationSystem();

    LiveList<SkeletonHolder> skeletons;
    LiveList<Animator> animators;
    LiveList<BoneFollower> followers;

private:
    void Advance();

    std::vector<Animator*> advancing;
};

}  // namespace engine
