#include "gameCore/social/chat/ActorMsgPop.h"

#include "engine/render/Camera.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "gameConfigs/GAMECFG.h"
#include "gameCore/social/chat/ActorMsgPopMgr.h"
#include "gameCore/ui/PopupPlacement.h"
#include "gameCore/world/entity/CEntity.h"

namespace tyrsk {

COMPONENT(ActorMsgPopItem, Component) {
    FIELD(textContent);
}

COMPONENT(ActorMsgPop, Component) {
    FIELD(itemTemplate, itemRoot);
}

void ActorMsgPopItem::SetContent(std::string_view text) {
    textContent->SetText(text);
    lifeTime = 0;
}

void ActorMsgPop::InitRole(const CEntity& unit) {
    roleId = unit.uid;
    SetTarget(unit.PopMsgPoint());
}

void ActorMsgPop::AddMsg(std::string_view text) {
    popItems.emplace_back(itemTemplate->GetNode()->Clone(itemRoot.Get())->Get<ActorMsgPopItem>())->SetContent(text);
}

void ActorMsgPop::OnUpdate() {
    for (const Ref<ActorMsgPopItem>& item : popItems) {
        item->lifeTime += Time::Delta();
        if (item->lifeTime >= float(GAMECFG::Instance().RoleMsgPopLifeTime)) item->GetNode()->Destroy();
    }
    std::erase_if(popItems, [](const Ref<ActorMsgPopItem>& item) { return !item; });
    if (popItems.empty()) GetNode()->FindInParents<ActorMsgPopMgr>()->ReleaseMsgPop(roleId);
}

void ActorMsgPop::OnLateUpdate() {
    const Camera* camera = Camera::Main();
    if (!target || !camera) return;
    Box& box = *Box::Of(GetNode());
    PlacePopup(box, Vec2(camera->WorldToScreenPoint(target->Position())), box.Pivot());
    itemRoot->SetActive(target->IsActiveInHierarchy());  // no bubbles over a hidden player
}

}  // namespace tyrsk
