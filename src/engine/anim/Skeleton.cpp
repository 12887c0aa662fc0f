/*
 * Holds the state from which a figure is drawn. The looks, one per slot, are the set-up pose with
 * the skin's entries laid over it; the pose comes from the present clip, mixed for a short time
 * with the previous one. Looks and clips are raw pointers into the data and the skin, so replacing
 * either means rebuilding what points into it.
 */
#include "engine/anim/Skeleton.h"

#include <algorithm>

#include "engine/scene/Prefetch.h"
#include "engine/scene/Values.h"

namespace engine {
namespace {

constexpr float kFadeSeconds = 0.1f;

}  // namespace

void Skeleton::SetData(SkeletonDataPtr data) {
    this->data = std::move(data);
    Initialize();
}

void Skeleton::Initialize() {
    // The old clips may belong to data that SetData has just released, so they must go before a
    // new animation could fade from them.
    ClearAnimation();
    skin.name = startingSkin;
    skin.entries.clear();
    looks.resize(data ? data->slots.size() : 0);
    if (!data) return;

    for (const std::string_view name : SplitWords(startingSkin)) {
        if (const Skin* skin = data->FindSkin(name)) this->skin.AddSkin(*skin);
    }
    SetSlotsToSetupPose();
    if (const AnimationClip* clip = data->FindAnimation(startingAnimation)) SetAnimation(clip->name, clip->loop);
}

void Skeleton::SetSkin(const Skin& skin) {
    this->skin = skin;
    SetSlotsToSetupPose();
}

bool Skeleton::SetSkin(std::string_view name) {
    const Skin* skin = data ? data->FindSkin(name) : nullptr;
    if (skin) SetSkin(*skin);
    return skin != nullptr;
}

void Skeleton::SetSlotsToSetupPose() {
    for (size_t slot = 0; slot < looks.size(); ++slot) SetSlotToSetupPose(slot);
}

void Skeleton::SetSlotToSetupPose(size_t slot) {
    Look& look = looks.at(slot);
    look = {data->slots[slot].sprite.get(), Color32::From(data->slots[slot].color)};
    // Later entries win, separately for sprite and colour: an entry with only a colour keeps the
    // sprite of an earlier one.
    for (const Skin::Entry& entry : skin.entries) {
        if (entry.slot != slot) continue;
        if (entry.sprite) look.sprite = entry.sprite->get();
        if (entry.color) look.color = Color32::From(*entry.color);
    }
}

void Skeleton::SetSlotColor(size_t slot, const Color& slotColor) {
    looks.at(slot).color = Color32::From(slotColor);
}

bool Skeleton::SetAnimation(std::string_view name, bool loop) {
    const AnimationClip* clip = data ? data->FindAnimation(name) : nullptr;
    if (!clip) return false;
    // Comes before the position is reset, because it saves the present position for the clip that
    // fades out.
    FadeTo(clip);
    current.position = 0;
    plays = 0;
    this->loop = loop;
    playing = true;
    return true;
}

void Skeleton::ClearAnimation() {
    current = fading = {};
    fadeLeft = 0;
    plays = 0;
    playing = false;
}

void Skeleton::Advance(float seconds) {
    fadeLeft = std::max(0.0f, fadeLeft - seconds);
    if (!playing) return;
    // Counts in clip lengths: half a second of a 2-second clip adds 0.25 when timeScale is 1.
    plays += double(seconds * timeScale / current.clip->length);
    current.position = AnimationClip::Position(plays, loop);
}

void Skeleton::Show(const AnimationClip* clip, float position) {
    FadeTo(clip);
    current.position = position;
    plays = 0;
    playing = false;
}

void Skeleton::FadeTo(const AnimationClip* clip) {
    if (clip == current.clip) return;
    // The old clip stays frozen at its position while it fades, and replaces one that was still
    // fading.
    fading = current;
    fadeLeft = current.clip ? kFadeSeconds : 0;
    current.clip = clip;
}

void Skeleton::PrefetchLooks() const {
    PrefetchItems(looks);
}

SkeletonPose Skeleton::Pose() const {
    if (!data) throw zevrin::InvalidOperationError("a skeleton without data has no pose");
    SkeletonPose pose(*data, current.clip, current.position);
    // The old clip's share falls from 1 to 0; with 0.025 seconds left it is 0.25.
    if (fadeLeft > 0) pose.MixIn({*data, fading.clip, fading.position}, fadeLeft / kFadeSeconds);
    pose.PlaceBones();
    return pose;
}

}  // namespace engine
