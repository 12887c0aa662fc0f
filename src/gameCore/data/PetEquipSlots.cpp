#include "gameCore/data/PetEquipSlots.h"

#include <ranges>

#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {
namespace {

const tagEquip* FindPetEquipPositionEquip(const pet::tagPetInfo& pet, int32_t position) {
    for (const tagEquip& piece : pet.sEquip | std::views::reverse) {
        const auto* tmpl = config::ItemTmpl::Find(piece.sItem.dw_data_id);
        if (tmpl && tmpl->equip_position == position) return &piece;
    }
    return nullptr;
}

}  // namespace

void FillPetEquipSlots(ItemContainer& slots, const pet::tagPetInfo* pet) {
    for (int32_t i = 0; i < Constants::kPetEquipSlotCount; ++i) {
        if (i == std::ssize(slots)) slots.push_back(std::make_shared<GameItemGrid>(Constants::EICT_PetEquip, i));
        const tagEquip* piece = pet ? FindPetEquipPositionEquip(*pet, Constants::kPetEquipSlotType[i]) : nullptr;
        piece ? slots[i]->Init(*piece) : slots[i]->Clear();
    }
}

}  // namespace tyrsk
