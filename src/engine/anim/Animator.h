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
    /// The time in the state over the length of its clip. It counts on past 1, also in a loop.
    float normalizedTime = 0;
};

/// Chooses clips by named parameters, for the first skeleton on or beneath its node and for the nodes that its
/// controller's own clips move. It keeps time whether or not anything is drawn.
///
/// When a parameter that a layer tests takes a new value, the layer at once starts the first state whose conditions
/// hold, or else its default state. With neither it plays on, so a clip whose cause is gone still reaches its end.
/// Writing the value that a parameter has changes nothing. The skeleton shows the highest layer that has weight and
/// a clip. Unknown parameters, states and layers are passed over, so one caller can serve plain and rich controllers.
///
/// Deactivating the node, as a pool does, resets the animator. Disabling only the component pauses it.
class Animator : public Component {
public:
    /// Multiplies the passing of time.
    float speed = 1;

    const AnimatorControllerPtr& Controller() const { return controller_; }
    /// The parameters, weights and states that the two controllers share by name carry over, with their times: a
    /// change of weapon neither raises the dead nor ends a meditation.
    void SetController(const AnimatorControllerPtr& controller);

    void SetFloat(AnimId parameter, float value);
    void SetInteger(AnimId parameter, int value) { SetFloat(parameter, float(value)); }
    void SetBool(AnimId parameter, bool value) { SetFloat(parameter, value ? 1 : 0); }
    /// Stays set until a state that tests it starts.
    void SetTrigger(AnimId parameter) { SetFloat(parameter, 1); }
    void ResetAllTriggers();
    float GetFloat(AnimId parameter) const;
    int GetInteger(AnimId parameter) const;
    bool GetBool(AnimId parameter) const { return GetFloat(parameter) != 0; }

    void SetLayerWeight(int layer, float weight);

    /// Starts a state whatever the parameters say. False when the layer has no such state.
    bool Play(AnimId state, int layer = 0, float normalizedTime = 0);
    /// A layer without a state, or a state without a clip, still counts, so whoever waits for 1 is never stuck.
    AnimatorStateInfo GetCurrentState(int layer) const;

    /// Advances and applies the pose. The frame does this while the animator is live.
    void Update(float seconds);
    /// Back to the controller's first values, weights and states, and to the speed that it was made with.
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
        bool movesNodes = false;  ///< the clip is the controller's own, not the skeleton's
    };

    size_t LayerCount() const { return controller_ ? controller_->layers.size() : 0; }
    bool HasLayer(int layer) const { return layer >= 0 && size_t(layer) < LayerCount(); }
    void Restart();
    void ChooseState(size_t layer);
    void Start(size_t layer, int state);
    void FindClip(size_t layer);
    SkeletonHolder* BindSkeleton();

    AnimatorControllerPtr controller_;
    std::array<float, AnimatorController::kMaxParameters> values_{};
    std::array<LayerState, AnimatorController::kMaxLayers> layers_{};
    Ref<SkeletonHolder> skeleton_;
    std::shared_ptr<const SkeletonData> skeletonData_;  ///< where the layers' clips were found
    std::shared_ptr<NodePoser> nodes_;
    float initialSpeed_ = 1;
    bool searchedSkeleton_ = false;
    int32_t liveSlot_ = -1;
};

}  // namespace engine
