#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace engine {

class SkeletonHolder;

/// Keeps its node at the position and angle of a bone, for example to attach a weapon. The node must be a child or a
/// sibling of the skeleton's node.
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

    Ref<SkeletonHolder> holder;
    Node* skeletonNode = nullptr;  // valid while `holder` is valid
    int32_t liveSlot = -1;
};

}  // namespace engine
