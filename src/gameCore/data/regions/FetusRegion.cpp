#include "gameCore/data/regions/FetusRegion.h"

#include "gameCore/ui/GameUI.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {
namespace {

void RefreshButton() {
    if (const Ref<GameUI> ui = GameUI::Instance()) ui->RefreshFetusBtn();
}

}  // namespace

void FetusRegion::AddFetus(const BaseRoleSync& data) {
    const auto record = std::make_shared<BaseRoleSync>(data);
    fetuses[data.dwId] = record;
    RefreshButton();
    fetusListeners.NotifyInOrder(&FetusListener::UpdateOrAddFetus, record);
}

void FetusRegion::RemoveFetus(int32_t dwId) {
    if (fetuses.erase(dwId) == 0) return;
    RefreshButton();
    fetusListeners.NotifyInOrder(&FetusListener::RemoveFetus, dwId);
}

void FetusRegion::UpdateFetusOwner(int32_t dwId, uint8_t owner) {
    if (!fetuses.contains(dwId)) return;
    const auto record = fetuses.at(dwId);
    record->byBirthOwner = owner;
    fetusListeners.NotifyInOrder(&FetusListener::UpdateOrAddFetus, record);
}

}  // namespace tyrsk
