#include "gameCore/world/entity/avatar/GameAvatarSkin.h"

#include <vector>

#include "engine/anim/SkeletonHolder.h"
#include "engine/scene/Declare.h"
#include "gameConfigs/tables/HeaderImage.h"

namespace tyrsk {
namespace {

constexpr Color kHairYellow{1, 0.92156863f, 0.015686275f, 1};

}  // namespace

COMPONENT(GameAvatarSkin, Component) {}

bool ApplyAppearance(Skeleton& skeleton, std::span<const int32_t> appearance) {
    if (!skeleton.Data()) return false;
    Skin combined{"character-combined"};
    bool hasPiece = false;
    for (const int32_t id : appearance) {
        const auto* record = config::HeaderImage::Find(id);
        const Skin* piece = record ? skeleton.Data()->FindSkin(record->skinName) : nullptr;
        if (!piece) continue;
        combined.AddSkin(*piece);
        hasPiece = true;
    }
    if (!hasPiece) return false;
    skeleton.SetSkin(combined);
    skeleton.SetSlotsToSetupPose();
    return true;
}

bool ApplyAppearance(Skeleton& skeleton, std::span<const int16_t> appearance) {
    return ApplyAppearance(skeleton, std::vector<int32_t>(appearance.begin(), appearance.end()));
}

Skeleton* GameAvatarSkin::FindSkeleton() const {
    auto* holder = GetNode()->FindInChildren<SkeletonHolder>();
    return holder && holder->GetSkeletonData() ? &holder->GetSkeleton() : nullptr;
}

void GameAvatarSkin::UpdateCharacterSkin(std::span<const int32_t> appearance) {
    if (Skeleton* skeleton = FindSkeleton()) ApplyAppearance(*skeleton, appearance);
}

void GameAvatarSkin::UpdateCharacterSkinColor() {
    Skeleton* skeleton = FindSkeleton();
    if (!skeleton) return;
    const auto& slots = skeleton->Data()->slots;
    for (size_t slot = 0; slot < slots.size(); ++slot) {
        if (slots[slot].name.find("hair") == std::string::npos) continue;
        skeleton->SetSlotToSetupPose(slot);
        skeleton->SetSlotColor(slot, kHairYellow);
    }
}

}  // namespace tyrsk
