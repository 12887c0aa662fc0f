/*
 * Hooks one step into the engine's animation phase, and adds or removes skeleton holders as they
 * start and stop playing. Followers move last, because they read the bone poses that the skeletons
 * and animators may have just changed.
 */
#include "engine/anim/AnimationSystem.h"

#include "engine/anim/Animator.h"
#include "engine/anim/BoneFollower.h"
#include "engine/anim/SkeletonHolder.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Prefetch.h"
#include "engine/scene/Time.h"

namespace engine {

AnimationSystem::AnimationSystem() {
    Engine::Instance().AddHook(Phase::Animation, this, [this] { Advance(); });
}

void AnimationSystem::Advance() {
    const float seconds = Time::Delta();
    ForEachFetchingAhead(skeletons.Items(), [&](SkeletonHolder* holder) { holder->skeleton.Advance(seconds); });
    // Copy the list, because a clip can activate and deactivate nodes and so their animators.
    advancing = animators.Items();
    ForEachFetchingAhead(advancing, [&](Animator* animator) {
        // An animator earlier in the copied list may have deactivated this one since the copy was
        // made.
        if (animator->IsLive()) animator->Update(seconds);
    });
    for (BoneFollower* follower : followers.Items()) follower->Follow();
}

void SkeletonHolder::StartPlaying() {
    AnimationSystem::Instance().skeletons.Add(this);
}

void SkeletonHolder::StopPlaying() {
    if (AnimationSystem* system = AnimationSystem::TryInstance()) system->skeletons.Remove(this);
}

}  // namespace engine
