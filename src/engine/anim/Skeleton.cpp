#include "engine/anim/Skeleton.h"

#include <algorithm>

#include "engine/scene/Prefetch.h"
#include "engine/scene/Values.h"

namespace engine {
namespace {

constexpr float kFadeSeconds = 0.1f;

}  // namespace

void Skeleton::SetData(SkeletonDataPtr data) {
    data_ = std::move(data);
    Initialize();
}

void Skeleton::Initialize() {
    ClearAnimation();
    skin_.name = startingSkin;
    skin_.entries.clear();
    looks_.resize(data_ ? data_->slots.size() : 0);
    if (!data_) return;

    for (const std::string_view name : SplitWords(startingSkin)) {
        if (const Skin* skin = data_->FindSkin(name)) skin_.AddSkin(*skin);
    }
    SetSlotsToSetupPose();
    if (const AnimationClip* clip = data_->FindAnimation(startingAnimation)) SetAnimation(clip->name, clip->loop);
}

void Skeleton::SetSkin(const Skin& skin) {
    skin_ = skin;
    SetSlotsToSetupPose();
}

bool Skeleton::SetSkin(std::string_view name) {
    const Skin* skin = data_ ? data_->FindSkin(name) : nullptr;
    if (skin) SetSkin(*skin);
    return skin != nullptr;
}

void Skeleton::SetSlotsToSetupPose() {
    for (size_t slot = 0; slot < looks_.size(); ++slot) SetSlotToSetupPose(slot);
}

void Skeleton::SetSlotToSetupPose(size_t slot) {
    Look& look = looks_.at(slot);
    look = {data_->slots[slot].sprite.get(), Color32::From(data_->slots[slot].color)};
    for (const Skin::Entry& entry : skin_.entries) {
        if (entry.slot != slot) continue;
        if (entry.sprite) look.sprite = entry.sprite->get();
        if (entry.color) look.color = Color32::From(*entry.color);
    }
}

void Skeleton::SetSlotColor(size_t slot, const Color& slotColor) {
    looks_.at(slot).color = Color32::From(slotColor);
}

bool Skeleton::SetAnimation(std::string_view name, bool loop) {
    const AnimationClip* clip = data_ ? data_->FindAnimation(name) : nullptr;
    if (!clip) return false;
    FadeTo(clip);
    current_.position = 0;
    plays_ = 0;
    loop_ = loop;
    playing_ = true;
    return true;
}

void Skeleton::ClearAnimation() {
    current_ = fading_ = {};
    fadeLeft_ = 0;
    plays_ = 0;
    playing_ = false;
}

void Skeleton::Advance(float seconds) {
    fadeLeft_ = std::max(0.0f, fadeLeft_ - seconds);
    if (!playing_) return;
    plays_ += double(seconds * timeScale / current_.clip->length);
    current_.position = AnimationClip::Position(plays_, loop_);
}

void Skeleton::Show(const AnimationClip* clip, float position) {
    FadeTo(clip);
    current_.position = position;
    plays_ = 0;
    playing_ = false;
}

void Skeleton::FadeTo(const AnimationClip* clip) {
    if (clip == current_.clip) return;
    fading_ = current_;
    fadeLeft_ = current_.clip ? kFadeSeconds : 0;
    current_.clip = clip;
}

void Skeleton::PrefetchLooks() const {
    PrefetchItems(looks_);
}

SkeletonPose Skeleton::Pose() const {
    if (!data_) throw zevrin::InvalidOperationError("a skeleton without data has no pose");
    SkeletonPose pose(*data_, current_.clip, current_.position);
    if (fadeLeft_ > 0) pose.MixIn({*data_, fading_.clip, fading_.position}, fadeLeft_ / kFadeSeconds);
    pose.PlaceBones();
    return pose;
}

}  // namespace engine
