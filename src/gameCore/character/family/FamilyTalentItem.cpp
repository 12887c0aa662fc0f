#include "engine/scene/Declare.h"
#include "gameConfigs/tables/FamilyStart.h"
#include "gameCore/character/figures/RoleTalentItem.h"

namespace tyrsk {

using config::FamilyStart;

/// A row of the gifts that a family may start with; its item is a FamilyStart.
class FamilyTalentItem : public TalentItem {
    std::optional<TalentChoice::Talent> Shown() const override {
        if (const FamilyStart* familyStart = Item<FamilyStart>()) return *familyStart;
        return std::nullopt;
    }
    bool IsChosen() const override {
        return Enclosing<IFamilyTalentSelector>()->IsFamilyTalentSelected(*Item<FamilyStart>());
    }
    bool Choose(bool select) override {
        return Enclosing<IFamilyTalentSelector>()->SelectFamilyTalent(*Item<FamilyStart>(), select);
    }
};

COMPONENT(FamilyTalentItem, TalentItem) {}

}  // namespace tyrsk
