#include "gameCore/home/pocket/HDZRoleItem.h"
#include "gameCore/data/RoleRecord.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameCore/character/figures/RoleUILoader.h"
#include "gameCore/character/info/RoleInfoView.h"
#include "gameCore/home/production/WorkerPicker.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {

COMPONENT(HDZRoleItem, Component) {
    FIELD(roleLoader, textActorName, roleBlock, btnSelectRole, btnCancelWork);
    HANDLER(OnClickBtnSelectRole, OnClickBtnCancelWork, OnClickBtnActor);
}

void HDZRoleItem::SetData(BuildPtr data, int32_t place) {
    buildData = std::move(data);
    index = place;
    if (!buildData) return;
    const bool taken = buildData->roleIds.at(index) != 0;
    const auto worker = WorkerOf(*buildData, index);
    roleBlock->SetActive(taken);
    btnCancelWork->SetActive(taken);
    btnSelectRole->SetActive(!taken);
    roleLoader->SetRoleData(worker);
    textActorName->SetText(worker ? RoleNameOf(*worker) : "");
}

void HDZRoleItem::PlayAni(const std::string& actName) {
    roleLoader->PlayAni(actName, true);
}

void HDZRoleItem::OnClickBtnSelectRole() {
    if (buildData) WorkerPicker::Show(*buildData, index);
}

void HDZRoleItem::OnClickBtnCancelWork() {
    if (buildData) WorkerPicker::Assign(buildData->buildId, 0, index);
}

void HDZRoleItem::OnClickBtnActor() {
    if (const auto worker = buildData ? WorkerOf(*buildData, index) : nullptr) RoleInfoView::Show(worker);
}

}  // namespace tyrsk
