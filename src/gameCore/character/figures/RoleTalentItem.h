#pragma once

#include "gameCore/character/talents/TalentItem.h"

namespace tyrsk {

/// What a RoleTalentItem asks of the step or window around it.
class IRoleTalentSelector {
public:
    virtual bool IsRoleTalentSelected(const config::RoleTalent& talent) const = 0;
    /// False refuses.
    virtual bool SelectRoleTalent(const config::RoleTalent& talent, bool select) = 0;

protected:
    ~IRoleTalentSelector() = default;
};

/// A row of the talents to choose from; its item is a RoleTalent.
class RoleTalentItem : public TalentItem {
    std::optional<TalentChoice::Talent> Shown() const override;
    bool IsChosen() const override;
    bool Choose(bool select) override;
};

}  // namespace tyrsk
