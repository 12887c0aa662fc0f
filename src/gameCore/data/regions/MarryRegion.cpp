/*
 * Relays the steps of the marriage to the listeners and stores nothing but the other side's
 * partner.
 */
#include "gameCore/data/regions/MarryRegion.h"

namespace tyrsk {

void MarryRegion::SetMarryOtherRole(int32_t roleId) {
    // Stored first, so a listener that calls MarryOherRoleID gets the new id.
    marryOtherRoleID = roleId;
    marryDataListeners.NotifyInOrder(&MarryDataListener::OtherRoleChange, roleId);
}

void MarryRegion::OnMarryRoleRefused() {
    marryDataListeners.NotifyInOrder(&MarryDataListener::OwnRoleRefused);
}

void MarryRegion::UpdateMarryOtherConfirmInfo(int32_t roleId, bool confirm) {
    marryDataListeners.NotifyInOrder(&MarryDataListener::OtherConfirmChange, roleId, confirm);
}

void MarryRegion::MarryResultHandler(bool result) {
    marryDataListeners.NotifyInOrder(&MarryDataListener::MarryResultHandler, result);
}

}  // namespace tyrsk
