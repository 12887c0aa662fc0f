#include "engine/scene/Declare.h"
#include "gameConfigs/tables/FamilyStart.h"
#include "gameCore/character/figures/RoleTalentItem.h"

namespace tyrsk {

using config::FamilyStart;

COMPONENT(FamilyTalentItem, TalentItem) {}

std::optional<TalentChoice::Talent> FamilyTalentItem::Shown() const {
    if (const FamilyStart* familyStart = Item<FamilyStart>()) return *familyStart;
    return std::nullopt;
}

bool FamilyTalentItem::IsChosen() const {
    return Enclosing<IFamilyTalentSelector>()->IsFamilyTalentSelected(*Item<FamilyStart>());
}

bool FamilyTalentItem::Choose(bool select) {
    return Enclosing<IFamilyTalentSelector>()->SelectFamilyTalent(*Item<FamilyStart>(), select);
}

}  // namespace tyrsk
