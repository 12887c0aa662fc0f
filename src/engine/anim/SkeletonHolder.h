#pragma once

#include <cstdint>
#include <string>

#include "engine/anim/Skeleton.h"

namespace engine {

/// Base class of the components that show a skeleton. Search for this class to find either kind.
class SkeletonHolder {
public:
    Skeleton& GetSkeleton() { return skeleton; }
    const Skeleton& GetSkeleton() const { return skeleton; }

    // The accessors of the attribute `data`, which layouts set.
    const SkeletonDataPtr& GetSkeletonData() const { return skeleton.Data(); }
    void SetSkeletonData(const SkeletonDataPtr& data) { skeleton.SetData(data); }

    /// Units of the node's own space per point of the figure.
    virtual float UnitsPerPoint() const = 0;
    virtual Vec2 OriginInNode() const { return {}; }

protected:
    virtual ~SkeletonHolder() = default;

    /// The skeleton's animation advances between these two calls. The derived component must call them when it is
    /// enabled and when it is disabled.
    void StartPlaying();
    void StopPlaying();

    Skeleton skeleton;

private:
    friend class AnimationSystem;
    template <class>
    friend class LiveList;

    int32_t liveSlot = -1;
};

}  // namespace engine
