/*
 * Computes where the bones of a figure are at one moment. The constructor fills in placements
 * relative to the parents, MixIn blends them with another pose, and PlaceBones turns them into
 * frames in the figure's space. PlaceBones must come last, because the other two do not update the
 * frames.
 */
#include "engine/anim/SkeletonPose.h"

#include <cmath>

namespace engine {

SkeletonPose::SkeletonPose(const SkeletonData& data, const AnimationClip* clip, float position) : data(data) {
    for (size_t i = 0; i < data.bones.size(); ++i) placements[i] = data.bones[i].setup;
    for (size_t i = 0; i < data.slots.size(); ++i) alphas[i] = data.slots[i].alpha;
    if (!clip) return;

    // Movements and angles add to the set-up pose, scales multiply it and alpha replaces it: a
    // set-up angle of 30 with a track value of 15 gives 45.
    for (const Track& track : clip->tracks) {
        const float value = track.Sample(position);
        Placement& bone = placements[track.target];
        switch (track.channel) {
            case Track::Channel::X: bone.x += value; break;
            case Track::Channel::Y: bone.y += value; break;
            case Track::Channel::Angle: bone.angle += value; break;
            case Track::Channel::Scale: bone.scaleY *= value; [[fallthrough]];
            case Track::Channel::ScaleX: bone.scaleX *= value; break;
            case Track::Channel::ScaleY: bone.scaleY *= value; break;
            case Track::Channel::Alpha: alphas[track.target] = value; break;
            case Track::Channel::Active: break;
        }
    }
}

void SkeletonPose::MixIn(const SkeletonPose& other, float share) {
    for (size_t i = 0; i < data.bones.size(); ++i) {
        Placement& own = placements[i];
        const Placement& theirs = other.placements[i];
        // The angle takes the short way round: halfway from 350 to 10, the remainder is 20 and the
        // result 360, not 180.
        own = {Lerp(own.x, theirs.x, share), Lerp(own.y, theirs.y, share),
               own.angle + std::remainder(theirs.angle - own.angle, 360.0f) * share,
               Lerp(own.scaleX, theirs.scaleX, share), Lerp(own.scaleY, theirs.scaleY, share)};
    }
    for (size_t i = 0; i < data.slots.size(); ++i) alphas[i] = Lerp(alphas[i], other.alphas[i], share);
}

void SkeletonPose::PlaceBones() {
    constexpr Frame2D kFigure{{1, 0}, {0, 1}, {0, 0}};
    for (size_t i = 0; i < data.bones.size(); ++i) {
        const int parent = data.bones[i].parent;
        // The parent's frame is ready, because parents come earlier in the list.
        frames[i] = (parent < 0 ? kFigure : frames[size_t(parent)]) * placements[i];
    }
}

}  // namespace engine
