#pragma once

#include <array>
#include <memory>

#include "engine/anim/AnimatorController.h"
#include "engine/scene/Component.h"

namespace engine {

class NodePoser;
class SkeletonHolder;
struct SkeletonData;

struct AnimatorStateInfo {
    /// Empty while the layer is in no state.
    AnimId name;
    /// The time in the state divided by the length of its clip. It continues past 1, even in a loop.
    float normalizedTime = 0;
};

/// Chooses animation clips by named parameters. The clips of a skeleton move the first skeleton on or below the
/// animator's node. The clips of the controller itself move nodes. Time passes even when nothing is drawn.
///
/// When a parameter that a layer tests gets a new value, the layer starts the first state whose conditions are true, or
/// else its default state. Without either, the present clip continues. Setting a parameter to the value that it already
/// has changes nothing. The skeleton shows the clip of the last layer that has a weight above 0 and a skeleton clip.
/// Unknown parameters, states and layers are ignored, so that the same code works with simple and complex controllers.
///
/// Deactivating the node, as pools do, resets the animator. Disabling only the component pauses it.
class Animator : public Component {
public:
    /// A factor for the playback speed.
    float speed = 1;

    const AnimatorControllerPtr& Controller() const { return controller; }
    /// Replaces the controller. Parameters, layers and states that exist in both controllers under the same name keep
    /// their values, weights and times. So a change of weapon neither revives a dead unit nor ends a meditation.
    void SetController(const AnimatorControllerPtr& controller);

    void SetFloat(AnimId parameter, float value);
    void SetInteger(AnimId parameter, int value) { SetFloat(parameter, float(value)); }
    void SetBool(AnimId parameter, bool value) { SetFloat(parameter, value ? 1 : 0); }
    /// Sets a trigger. It stays set until a state starts because of it, or until it is reset.
    void SetTrigger(AnimId parameter) { SetFloat(parameter, 1); }
    void ResetAllTriggers();
    float GetFloat(AnimId parameter) const;
    int GetInteger(AnimId parameter) const;
    bool GetBool(AnimId parameter) const { return GetFloat(parameter) != 0; }

    void SetLayerWeight(int layer, float weight);

    /// Starts a state without checking its conditions. Returns false when there is no such layer or state.
    bool Play(AnimId state, int layer = 0, float normalizedTime = 0);
    /// Returns the layer's present state and the time in it. Time also passes in a layer without a state, and in a
    /// state without a clip. For a missing layer, the time is 1. Code can therefore wait for a time of at least 1
    /// without checking whether there is a clip.
    AnimatorStateInfo GetCurrentState(int layer) const;

    /// Advances the time and applies the pose. Called in every frame while the animator is live.
    void Update(float seconds);
    /// Restores the controller's initial parameters, weights and states, and the animator's initial speed.
    void Reset();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    template <class>
    friend class LiveList;

    struct LayerState {
        int state = -1;
        float weight = 0;
        double plays = 0;
        const AnimationClip* clip = nullptr;
        float length = 1;
        bool movesNodes = false;  ///< the clip belongs to the controller, not to the skeleton
    };

    size_t LayerCount() const { return controller ? controller->layers.size() : 0; }
    bool HasLayer(int layer) const { return layer >= 0 && size_t(layer) < LayerCount(); }
    void Restart();
    void ChooseState(size_t layer);
    void Start(size_t layer, int state);
    void FindClip(size_t layer);
    SkeletonHolder* BindSkeleton();

    AnimatorControllerPtr controller;
    std::array<float, AnimatorController::kMaxParameters> values{};
    std::array<LayerState, AnimatorController::kMaxLayers> layers{};
    Ref<SkeletonHolder> skeleton;
    std::shared_ptr<const SkeletonData> skeletonData;  ///< the data in which the layers' clips were found
    std::shared_ptr<NodePoser> nodes;
    float initialSpeed = 1;
    bool searchedSkeleton = false;
    int32_t liveSlot = -1;
};

}  // namespace engine
