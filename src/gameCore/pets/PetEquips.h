#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/pets/PetLooks.h"
#include "gameCore/ui/tips/ItemPopupTextBuilder.h"

namespace tyrsk {

class IconImage;
class PetEquips;
class StateImage;

/// A piece of equipment that a pet wears. A click shows its tooltip. A double click takes it off, if the pet is the
/// player's.
class PetDataPanelEquipItem : public Component, public ClickHandler {
public:
    /// `holder` is the window or the panel around this slot.
    void SetItemGridData(PetEquips& holder, std::shared_ptr<GameItemGrid> data);

protected:
    virtual void OnEmptyClicked() {}

    PetEquips* wearer = nullptr;
    std::shared_ptr<GameItemGrid> itemData;

private:
    DECLARED(PetDataPanelEquipItem);

    void OnPointerClick(const PointerEvent& event) override;
    bool AllowsQuickRepeat() const override { return true; }

    Ref<IconImage> itemIcon;
    Ref<StateImage> itemCorner;
};

/// The three equipment slots of a window or panel that shows a pet.
class PetEquips : public IEquipSuitContent {
public:
    /// 0 while no pet is shown.
    int32_t WearerId() const { return wearerId; }
    void GetExistedSuitParts(int32_t suitId, std::vector<int32_t>& outPartsHash) override;

    std::vector<Ref<PetDataPanelEquipItem>> equips;

protected:
    ~PetEquips() = default;
    /// Fills the slots with the pet's equipment and redraws them. Null empties them.
    void SetPetEquipsData(const pet::tagPetInfo* pet);

private:
    ItemContainer petEquipsData;
    int32_t wearerId = 0;
};

}  // namespace tyrsk
