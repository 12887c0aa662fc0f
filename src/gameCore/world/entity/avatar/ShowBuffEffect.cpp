#include "gameCore/world/entity/avatar/ShowBuffEffect.h"

#include "engine/anim/SkeletonAnimation.h"
#include "engine/scene/Declare.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"

namespace tyrsk {

COMPONENT(ShowBuffEffect, Component) {}

void ShowBuffEffect::OnCreate() {
    for (auto* skeleton : GetNode()->AllInChildren<SkeletonAnimation>()) {
        parts.push_back({skeleton, skeleton->GetSkeleton().color});
    }
}

void ShowBuffEffect::Show(int32_t buffEffectFlag, const Color& buffColor) {
    for (const auto& [holder, ownColor] : parts) {
        // Skips a part that is no longer attached to this model.
        if (!holder || !holder->GetNode()->IsWithin(GetNode())) continue;
        Skeleton& skeleton = holder->GetSkeleton();
        skeleton.grey = buffEffectFlag & GameAvatar::kShowEffectPetrify;
        const Color tint = buffEffectFlag & GameAvatar::kShowEffectChangeColor ? buffColor : Color();
        skeleton.color = ownColor * tint.WithAlpha(1);
        holder->opacity = tint.a;
    }
}

}  // namespace tyrsk
