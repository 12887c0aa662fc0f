#pragma once

#include <cstdint>
#include <string>

#include "engine/anim/Skeleton.h"

namespace engine {

/// What the components that show a skeleton have in common. Search for this to find either kind.
class SkeletonHolder {
public:
    Skeleton& GetSkeleton() { return skeleton_; }
    const Skeleton& GetSkeleton() const { return skeleton_; }

    // What a layout sets.
    const SkeletonDataPtr& GetSkeletonData() const { return skeleton_.Data(); }
    void SetSkeletonData(const SkeletonDataPtr& data) { skeleton_.SetData(data); }

    /// The units of the node's own space to a point of the figure.
    virtual float UnitsPerPoint() const = 0;
    virtual Vec2 OriginInNode() const { return {}; }

protected:
    virtual ~SkeletonHolder() = default;

    /// The skeleton advances from the one call to the other, which the component makes as it is enabled and disabled.
    void StartPlaying();
    void StopPlaying();

    Skeleton skeleton_;

private:
    friend class AnimationSystem;
    template <class>
    friend class LiveList;

    int32_t liveSlot_ = -1;
};

}  // namespace engine
