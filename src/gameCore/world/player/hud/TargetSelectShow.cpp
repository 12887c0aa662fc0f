#include "gameCore/world/player/hud/TargetSelectShow.h"

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Declare.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/entity/overlays/HeadText.h"
#include "gameCore/world/player/hud/BuiltInInstance.h"

namespace tyrsk {

COMPONENT(TargetSelectShow, Component) {
    FIELD(EnemyColor, NeutralColor, FriendColor, DeadColor, ring);
}

TargetSelectShow* TargetSelectShow::Instance() {
    return BuiltInInstance<TargetSelectShow>::Instance().Get("game/targetSelectShow");
}

void TargetSelectShow::Select(CEntity* a) {
    if (showActor && showActor->headInfo) showActor->headInfo->SetRaised(false);
    showActor = a;
    selected = a != nullptr;
    SetActive(selected);
    if (!a) return;
    if (a->headInfo) a->headInfo->SetRaised(true);
    GetNode()->SetPosition(a->Position());
    GetNode()->SetLocalScale(a->bodyRadius * a->bodyScale);
    RefreshColor();
}

void TargetSelectShow::RefreshColor() {
    if (!showActor) return;
    if (showActor->Dead()) {
        ring->color = DeadColor;
        return;
    }
    switch (showActor->GetShowTypeHpBar()) {
        using enum CEntity::ShowHpBarType;
        case None:
        case Enemy: ring->color = EnemyColor; break;
        case Friend: ring->color = FriendColor; break;
        case Neutral: ring->color = NeutralColor; break;
        case Mp: break;
    }
}

void TargetSelectShow::OnLateUpdate() {
    if (!showActor) return SetActive(false);
    GetNode()->SetPosition(showActor->Position());
    ring->SetEnabled(!showActor->IsHidden());
}

}  // namespace tyrsk
