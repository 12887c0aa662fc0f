/*
 * Holds the placed formations by id, applies each message to them and then tells the listeners, so
 * that they read the new data.
 */
#include "gameCore/data/regions/SpellMatrixRegion.h"

#include "gameProtocal/tyrsk/dulm/Formations.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"

namespace tyrsk {

std::shared_ptr<dulm::ZhenFaSync> SpellMatrixRegion::GetSpellMatrix(int32_t nId) const {
    const auto* record = spellMatrix.Find(nId);
    return record ? *record : nullptr;
}

void SpellMatrixRegion::SetSpellMatrix(const dulm::S2C_InitZhenFa& data) {
    // A message without formations leaves the stored ones in place and tells nobody.
    if (data.sData.empty()) return;
    spellMatrix.clear();
    for (const dulm::ZhenFaSync& record : data.sData)
        spellMatrix[record.nId] = std::make_shared<dulm::ZhenFaSync>(record);
    spellMatrixListener.NotifyInOrder(&SpellMatrixListener::Init);
}

void SpellMatrixRegion::AddOrUpdatespellMatrix(const dulm::S2C_UpdateZhenFa& data) {
    // Puts in a new object, so a pointer taken earlier keeps the old values.
    spellMatrix[data.sData.nId] = std::make_shared<dulm::ZhenFaSync>(data.sData);
    spellMatrixListener.NotifyInOrder(&SpellMatrixListener::UpdateOrAddspellMatrix, data.sData.nId);
}

void SpellMatrixRegion::RemovespellMatrix(int32_t nId) {
    if (spellMatrix.erase(nId) != 0) spellMatrixListener.NotifyInOrder(&SpellMatrixListener::RemoveSpellMatrix, nId);
}

void SpellMatrixRegion::UpdatePkState(const dulm::S2C_ChangeZhenFaPkState& data) {
    const auto record = GetSpellMatrix(data.nId);
    if (!record) return;
    // Writes to the shared object, so pointers taken earlier see the new state.
    record->byPkState = data.byPkState;
    spellMatrixListener.NotifyInOrder(&SpellMatrixListener::UpdateOrAddspellMatrix, data.nId);
}

}  // namespace tyrsk
