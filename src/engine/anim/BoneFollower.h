#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace engine {

class SkeletonHolder;

/// Keeps its node on a bone, turned with it: the place where a weapon is hung. The node is a child of the skeleton's
/// node, or its sibling.
class BoneFollower : public Component {
public:
    std::string bone;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class AnimationSystem;
    template <class>
    friend class LiveList;

    void Follow();

    Ref<SkeletonHolder> holder_;
    Node* skeletonNode_ = nullptr;  // good while holder_ is
    int32_t liveSlot_ = -1;
};

}  // namespace engine
