#include "gameCore/data/regions/ForceRegion.h"

#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/Template.h"
#include "gameCore/data/GameEvents.h"
#include "gameProtocal/tyrsk/Force.h"
#include "gameProtocal/tyrsk/dulm/Home.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk {

ForceRegion::ForceRegion() : forceData(std::make_shared<dulm::ForceData>()) {}

bool ForceRegion::HaveHomeModel() const {
    return forceData->byHomeModel != 0;
}

void ForceRegion::TryRequestForceData() {
    RequestInitState(Constants::ERIT_Force);
}

void ForceRegion::InitForceData(std::shared_ptr<dulm::ForceData> data) {
    forceData = data;
    forceDataListeners.Notify(&IForceDataListener::OnInited, *data);
}

void ForceRegion::UpdateForceData(std::shared_ptr<dulm::ForceData> data) {
    if (forceData->id > 0 && forceData->id != data->id) return;
    forceData = data;
    forceDataListeners.Notify(&IForceDataListener::OnUpdated, *data);
}

void ForceRegion::UpdateForceSingleData(const S2C_UpdateForceSingleData& data) {
    dulm::ForceData& force = *forceData;
    switch (data.nType) {
        case Constants::EFST_Time: force.time = data.nValue; break;
        case Constants::EFST_Reiki: force.nReiki = data.nValue; break;
        case Constants::EFST_ReikiMax: force.nReikiMax = data.nValue; break;
        case Constants::EFST_ReikiRecover: force.nReikiRecover = data.nValue; break;
        case Constants::EFST_ReikiCost: force.nReikiCost = data.nValue; break;
        case Constants::EFST_PlantBuildMax: force.nPlantBuildMax = data.nValue; break;
        case Constants::EFST_RoleMax: force.nRoleMax = data.nValue; break;
        case Constants::EFST_Role: force.actorsCount = data.nValue; break;
        default: break;
    }
}

void ForceRegion::UpdateHomeModel(const dulm::S2C_SetHomeModel& data) {
    forceData->byHomeModel = data.byHomeModel;
    const auto* home = config::Template::Find(data.byHomeModel);
    if (!home) return;
    Raise(HomeLayoutChosen{home->mapResource});
    Raise(TipNotice{"操作成功"});
}

}  // namespace tyrsk
