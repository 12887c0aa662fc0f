#include "gameCore/character/figures/RoleTalentItem.h"

#include "engine/scene/Declare.h"
#include "gameConfigs/tables/RoleTalent.h"

namespace tyrsk {

COMPONENT(RoleTalentItem, TalentItem) {}

std::optional<TalentChoice::Talent> RoleTalentItem::Shown() const {
    if (const auto* talent = Item<config::RoleTalent>()) return *talent;
    return std::nullopt;
}

bool RoleTalentItem::IsChosen() const {
    const auto* selector = Enclosing<IRoleTalentSelector>();
    return selector && selector->IsRoleTalentSelected(*Item<config::RoleTalent>());
}

bool RoleTalentItem::Choose(bool select) {
    auto* selector = Enclosing<IRoleTalentSelector>();
    return selector && selector->SelectRoleTalent(*Item<config::RoleTalent>(), select);
}

}  // namespace tyrsk
