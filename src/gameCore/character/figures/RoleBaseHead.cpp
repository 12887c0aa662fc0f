#include "gameCore/character/figures/RoleBaseHead.h"

#include <utility>

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/StateImage.h"
#include "gameCore/character/info/RoleInfoView.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {
namespace {

enum PlaceState { kTaken, kVacant };

}  // namespace

COMPONENT(RoleBaseHead, Component) {
    FIELD(headIcon, textName, objAdd);
    HANDLER(OnClickTextName);
}

void RoleBaseHead::Init(std::shared_ptr<BaseRoleSync> role) {
    roleData = std::move(role);
    RefreshInfo();
}

void RoleBaseHead::RefreshInfo() {
    RefreshAddObj();
    RefreshHeadIcon();
    RefreshName();
}

void RoleBaseHead::RefreshHeadIcon() {
    headIcon->SetActive(roleData != nullptr);
    if (roleData) headIcon->ShowRole(roleData.get());
}

void RoleBaseHead::RefreshName() {
    textName->SetActive(roleData != nullptr);
    if (roleData) textName->SetText(RoleNameOf(*roleData));
}

void RoleBaseHead::RefreshAddObj() {
    objAdd->SetState(roleData ? kTaken : kVacant);
}

void RoleBaseHead::OnClickTextName() {
    if (roleData) RoleInfoView::Show(roleData);
}

}  // namespace tyrsk
