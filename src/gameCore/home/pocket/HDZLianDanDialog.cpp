/*
 * Shows one building's title, description and level-up button, and follows its changes while open.
 * Init stores the building before it calls Refresh, which needs it, and derived dialogs extend
 * Refresh. An update of the same buildId goes through Init again, and a removal closes the dialog.
 */
#include "gameCore/home/pocket/HDZLianDanDialog.h"

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameConfigs/tables/BuildingInfo.h"

namespace tyrsk {

COMPONENT(HDZLianDanDialog, Component) {
    FIELD(textTitle, textDesc, btnLevelup);
    HANDLER(OnClickBtnLevelup, Close);
}

void HDZLianDanDialog::OnCreate() {
    // OnUpdated activates the dialog through Init, so listening while hidden would reopen a closed
    // dialog.
    ListenOnlyWhileShown();
    DataPool::Instance().AddBuildDataListener(this);
}

void HDZLianDanDialog::Init(BuildPtr data) {
    buildData = std::move(data);
    SetActive(true);
    Refresh();
}

void HDZLianDanDialog::OnUpdated(const BuildPtr& data, bool) {
    if (buildData && data->buildId == buildData->buildId) Init(data);
}

void HDZLianDanDialog::OnRemoved(const BuildPtr& data) {
    if (buildData && data->buildId == buildData->buildId) Close();
}

void HDZLianDanDialog::Refresh() {
    const auto* row = config::BuildingInfo::Find(buildData->typeId);
    if (!row) return;
    textTitle->SetText(row->name);
    textDesc->SetText(row->describe);
    btnLevelup->SetActive(row->isUpgrade > 0);
}

}  // namespace tyrsk
