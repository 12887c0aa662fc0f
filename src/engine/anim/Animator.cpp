/*
 * Keeps the parameter values and, for each layer, a state with its clip and time, and turns them
 * into a pose. A changed parameter goes through SetFloat to ChooseState, which picks a state, and
 * on to Start, which rewinds it and finds its clip. Update then advances the time, and hands
 * skeleton clips to the skeleton and the controller's own clips to a NodePoser. Time is counted in
 * plays of the clip, so it can carry over to a clip of another length.
 */
#include "engine/anim/Animator.h"

#include <algorithm>
#include <cmath>

#include "Zevrin.CoreModule/Numeric.h"
#include "engine/anim/AnimationSystem.h"
#include "engine/anim/LineReader.h"
#include "engine/anim/NodePoser.h"
#include "engine/anim/SkeletonHolder.h"
#include "engine/assets/AssetValue.h"
#include "engine/layout/Element.h"
#include "engine/scene/Declare.h"

namespace engine {

COMPONENT(Animator, Component) {
    PROPERTY(controller, Controller, SetController);
    FIELD(speed);
}

ELEMENT(Animator) {
    element.Add<Animator>();
}

void Animator::SetController(const AnimatorControllerPtr& controller) {
    if (controller == this->controller) return;
    const AnimatorControllerPtr old = std::exchange(this->controller, controller);
    // Restart overwrites the values and layers, so copy them first. The old controller is still
    // needed to turn their indexes into names.
    const auto oldValues = values;
    const auto oldLayers = layers;
    // Without new clips, Apply restores the nodes' original values.
    if (const auto posed = std::exchange(nodes, nullptr)) posed->Apply();
    Restart();
    if (!old || !this->controller) return;

    // Restore the parameters first, because a change can start a state. Play then puts back the
    // old state at its old time, for example 2.5 plays. Names that the new controller lacks give
    // index -1 and are skipped.
    for (size_t i = 0; i < old->parameters.size(); ++i) SetFloat(old->parameters[i].name, oldValues[i]);
    for (size_t i = 0; i < old->layers.size(); ++i) {
        const int layer = IndexByName(this->controller->layers, old->layers[i].name);
        const LayerState& was = oldLayers[i];
        SetLayerWeight(layer, was.weight);
        if (was.state >= 0) Play(old->layers[i].states[size_t(was.state)].name, layer, float(was.plays));
    }
}

void Animator::SetFloat(AnimId parameter, float value) {
    const int index = controller ? IndexByName(controller->parameters, parameter) : -1;
    // NaN equals nothing, not even itself, so it would count as a new value in each call.
    if (index < 0 || values[size_t(index)] == value || std::isnan(value)) return;
    values[size_t(index)] = value;
    // The parameter with index 3 is tested by the layers that have bit 8 set. Layers choose in
    // order, so a trigger that an earlier layer uses up is already 0 for the later ones.
    for (size_t layer = 0; layer < LayerCount(); ++layer) {
        if (controller->layers[layer].testedParameters & 1u << index) ChooseState(layer);
    }
}

void Animator::ResetAllTriggers() {
    for (size_t i = 0; controller && i < controller->parameters.size(); ++i) {
        if (controller->parameters[i].isTrigger) values[i] = 0;
    }
}

float Animator::GetFloat(AnimId parameter) const {
    const int index = controller ? IndexByName(controller->parameters, parameter) : -1;
    return index < 0 ? 0 : values[size_t(index)];
}

int Animator::GetInteger(AnimId parameter) const {
    return ToInt(GetFloat(parameter));
}

void Animator::SetLayerWeight(int layer, float weight) {
    if (HasLayer(layer)) layers[size_t(layer)].weight = weight;
}

bool Animator::Play(AnimId state, int layer, float normalizedTime) {
    const int index = HasLayer(layer) ? IndexByName(controller->layers[size_t(layer)].states, state) : -1;
    if (index < 0) return false;
    Start(size_t(layer), index);
    // Start sets the time to 0, so the requested time must be set after it.
    layers[size_t(layer)].plays = normalizedTime;
    return true;
}

AnimatorStateInfo Animator::GetCurrentState(int layer) const {
    if (!HasLayer(layer)) return {{}, 1};
    const LayerState& current = layers[size_t(layer)];
    const auto& states = controller->layers[size_t(layer)].states;
    return {current.state < 0 ? AnimId{} : states[size_t(current.state)].name, float(current.plays)};
}

void Animator::Update(float seconds) {
    if (!controller) return;
    SkeletonHolder* const holder = BindSkeleton();
    const float step = std::max(0.0f, seconds * speed);
    const LayerState* shown = nullptr;
    for (size_t i = 0; i < LayerCount(); ++i) {
        LayerState& layer = layers[i];
        // A step of 0.5 seconds in a clip of 2 seconds adds 0.25 plays.
        layer.plays += double(step / layer.length);
        if (layer.clip && !layer.movesNodes && layer.weight > 0) shown = &layer;
    }
    const auto position = [](const LayerState& layer) {
        return AnimationClip::Position(layer.plays, layer.clip->loop);
    };
    if (holder && shown) holder->GetSkeleton().Show(shown->clip, position(*shown));

    if (controller->targets.empty()) return;
    if (!nodes) nodes = std::make_shared<NodePoser>(*GetNode(), *controller);
    for (const LayerState& layer : layers) {
        if (layer.movesNodes && layer.weight > 0) nodes->Add(*layer.clip, position(layer));
    }
    // Keep the poser alive, because a node that it activates may change the controller.
    std::shared_ptr(nodes)->Apply();
}

void Animator::Reset() {
    speed = initialSpeed;
    Restart();
    // Clear the last pose. Otherwise, the animator's next use from the pool would begin with a fade from it.
    if (SkeletonHolder* holder = skeleton.Get(); holder && !holder->GetSkeleton().IsPlaying()) {
        holder->GetSkeleton().ClearAnimation();
    }
}

void Animator::OnCreate() {
    initialSpeed = speed;
}

void Animator::OnEnable() {
    searchedSkeleton = false;
    AnimationSystem::Instance().animators.Add(this);
}

void Animator::OnDisable() {
    if (AnimationSystem* system = AnimationSystem::TryInstance()) system->animators.Remove(this);
    if (!GetNode()->IsActiveInHierarchy()) Reset();
}

void Animator::Restart() {
    layers = {};
    if (!controller) return;
    // Set all values before the first layer chooses, because its conditions can test any of the
    // parameters.
    for (size_t i = 0; i < controller->parameters.size(); ++i) values[i] = controller->parameters[i].initial;
    for (size_t layer = 0; layer < LayerCount(); ++layer) {
        layers[layer].weight = controller->layers[layer].weight;
        ChooseState(layer);
    }
}

// Starts the first state in file order whose conditions all hold. With the states "hit when hurt"
// and "run when speed>0", hurt at 0 and speed at 2 start "run". If speed then changes to 3, "run"
// starts again from 0.
void Animator::ChooseState(size_t layer) {
    const AnimatorController::Layer& rules = controller->layers[layer];
    const auto holds = [&](const auto& condition) { return condition.Holds(values[condition.parameter]); };
    for (size_t state = 0; state < rules.states.size(); ++state) {
        const auto& conditions = rules.states[state].conditions;
        if (conditions.empty() || !std::ranges::all_of(conditions, holds)) continue;
        // Use up the triggers, so that they don't start the state again at the next change.
        for (const auto& condition : conditions) {
            if (controller->parameters[condition.parameter].isTrigger) values[condition.parameter] = 0;
        }
        return Start(layer, int(state));
    }
    if (rules.defaultState >= 0) Start(layer, rules.defaultState);
}

void Animator::Start(size_t layer, int state) {
    layers[layer].state = state;
    layers[layer].plays = 0;
    FindClip(layer);
}

void Animator::FindClip(size_t layer) {
    LayerState& current = layers[layer];
    if (current.state < 0) return;
    const AnimatorController::State& state = controller->layers[layer].states[size_t(current.state)];
    // The controller's clips take precedence over skeleton clips of the same name. A name found in
    // neither leaves the clip null, and the loop tries the next one.
    for (const std::string& name : state.clips) {
        const int own = IndexByName(controller->clips, name);
        current.movesNodes = own >= 0;
        current.clip = own >= 0       ? &controller->clips[size_t(own)]
                       : skeletonData ? skeletonData->FindAnimation(name)
                                      : nullptr;
        if (current.clip) break;
    }
    current.length = current.clip ? current.clip->length : state.length;
}

SkeletonHolder* Animator::BindSkeleton() {
    // Search the nodes at most once after each enable, even if nothing was found.
    if (!skeleton && !std::exchange(searchedSkeleton, true)) {
        SkeletonHolder* found = GetNode()->FindInChildren<SkeletonHolder>(Inactive::Include);
        skeleton = {found, Lifetime(dynamic_cast<Component*>(found))};
    }
    SkeletonHolder* const holder = skeleton.Get();
    // The layers' clips point into the skeleton data, so find them again when it changes. The time
    // in plays is kept. Holding the data keeps the clips alive.
    if (holder && holder->GetSkeletonData() != skeletonData) {
        skeletonData = holder->GetSkeletonData();
        for (size_t layer = 0; layer < LayerCount(); ++layer) FindClip(layer);
    }
    return holder;
}

}  // namespace engine
