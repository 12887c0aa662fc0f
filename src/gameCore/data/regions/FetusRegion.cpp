#include "gameCore/data/regions/FetusRegion.h"

#include "Zevrin.CoreModule/Events.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {

void FetusRegion::AddFetus(const BaseRoleSync& data) {
    const auto record = std::make_shared<BaseRoleSync>(data);
    fetuses[data.dwId] = record;
    Raise(FetusListChanged{});
    fetusListeners.NotifyInOrder(&FetusListener::UpdateOrAddFetus, record);
}

void FetusRegion::RemoveFetus(int32_t dwId) {
    if (fetuses.erase(dwId) == 0) return;
    Raise(FetusListChanged{});
    fetusListeners.NotifyInOrder(&FetusListener::RemoveFetus, dwId);
}

void FetusRegion::UpdateFetusOwner(int32_t dwId, uint8_t owner) {
    if (!fetuses.contains(dwId)) return;
    const auto record = fetuses.at(dwId);
    record->byBirthOwner = owner;
    fetusListeners.NotifyInOrder(&FetusListener::UpdateOrAddFetus, record);
}

}  // namespace tyrsk
