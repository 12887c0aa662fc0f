#pragma once

#include <array>
#include <cmath>

#include "engine/anim/SkeletonData.h"

namespace engine {

/// The position and axes of a bone or slot in the figure.
struct Frame2D {
    Vec2 xAxis, yAxis, origin;

    /// Returns the frame of an object that is placed within this frame.
    Frame2D operator*(const Placement& inner) const {
        const Vec2 place = origin + xAxis * inner.x + yAxis * inner.y;
        if (inner.angle == 0) return {xAxis * inner.scaleX, yAxis * inner.scaleY, place};
        const float sine = std::sin(inner.angle * kDegreesToRadians);
        const float cosine = std::cos(inner.angle * kDegreesToRadians);
        return {(xAxis * cosine + yAxis * sine) * inner.scaleX, (yAxis * cosine - xAxis * sine) * inner.scaleY, place};
    }

    /// Returns the frame in which `area` is the unit square.
    Frame2D Covering(const Rect& area) const {
        return {xAxis * area.width, yAxis * area.height, origin + xAxis * area.x + yAxis * area.y};
    }

    /// Returns the corners of `area` in the order bottom left, top left, top right, bottom right.
    std::array<Vec2, 4> Corners(const Rect& area) const {
        const auto [across, up, start] = Covering(area);
        return {start, start + up, start + up + across, start + across};
    }
};

/// A figure at one moment. It is computed on the stack whenever it is needed, and not stored in each unit.
class SkeletonPose {
public:
    /// `position` is in the clip, from 0 to 1. Without a clip, this is the set-up pose.
    SkeletonPose(const SkeletonData& data, const AnimationClip* clip, float position);

    /// Blends towards another pose of the same skeleton. With a `share` of 1, the result equals the other pose.
    void MixIn(const SkeletonPose& other, float share);
    /// Must be called before Bone and Of.
    void PlaceBones();

    const Frame2D& Bone(size_t index) const { return frames[index]; }
    Frame2D Of(const SkeletonData::Slot& slot) const { return frames[slot.bone] * slot.placement; }
    float Alpha(size_t slot) const { return alphas[slot]; }

private:
    const SkeletonData& data;
    std::array<Placement, SkeletonData::kMaxBones> placements;
    std::array<Frame2D, SkeletonData::kMaxBones> frames;
    std::array<float, SkeletonData::kMaxSlots> alphas;
};

}  // namespace engine
