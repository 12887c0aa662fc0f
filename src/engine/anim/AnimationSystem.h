#pragma once

#include "Zevrin.CoreModule/Lifetime.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/render/LiveList.h"

namespace engine {

class Animator;
class BoneFollower;
class SkeletonHolder;

/// Advances what is live in the frame's animation phase: skeletons, then animators, then what follows bones.
class AnimationSystem : public zevrin::Singleton<AnimationSystem>, public zevrin::Tracked {
public:
    AnimationSystem();

    LiveList<SkeletonHolder> skeletons;
    LiveList<Animator> animators;
    LiveList<BoneFollower> followers;

private:
    void Advance();

    std::vector<Animator*> advancing_;
};

}  // namespace engine
