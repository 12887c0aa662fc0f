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

/// The same for a FamilyTalentItem.
class IFamilyTalentSelector {
public:
    virtual bool IsFamilyTalentSelected(const config::FamilyStart& talent) const = 0;
    virtual bool SelectFamilyTalent(const config::FamilyStart& talent, bool select) = 0;

protected:
    ~IFamilyTalentSelector() = default;
};

/// A row of the talents to choose from; its item is a RoleTalent.
class RoleTalentItem : public TalentItem {
    std::optional<TalentChoice::Talent> Shown() const override;
    bool IsChosen() const override;
    bool Choose(bool select) override;
};

/// A row of the gifts that a family may start with; its item is a FamilyStart.
class FamilyTalentItem : public TalentItem {
    std::optional<TalentChoice::Talent> Shown() const override;
    bool IsChosen() const override;
    bool Choose(bool select) override;
};

}  // namespace tyrsk
