#pragma once

#include "gameCore/character/talents/TalentItem.h"

namespace tyrsk {

/// A RoleTalentItem finds this interface in the wizard step or window that contains the item.
class IRoleTalentSelector {
public:
    virtual bool IsRoleTalentSelected(const config::RoleTalent& talent) const = 0;
    /// Returns false to refuse the change.
    virtual bool SelectRoleTalent(const config::RoleTalent& talent, bool select) = 0;

protected:
    ~IRoleTalentSelector() = default;
};

/// Like IRoleTalentSelector, but for a FamilyTalentItem.
class IFamilyTalentSelector {
public:
    virtual bool IsFamilyTalentSelected(const config::FamilyStart& talent) const = 0;
    virtual bool SelectFamilyTalent(const config::FamilyStart& talent, bool select) = 0;

protected:
    ~IFamilyTalentSelector() = default;
};

/// A row in the list of talents that the player can choose. Its item is a RoleTalent.
class RoleTalentItem : public TalentItem {
    std::optional<TalentChoice::Talent> Shown() const override;
    bool IsChosen() const override;
    bool Choose(bool select) override;
};

/// A row in the list of gifts with which a family can start. Its item is a FamilyStart.
class FamilyTalentItem : public TalentItem {
    std::optional<TalentChoice::Talent> Shown() const override;
    bool IsChosen() const override;
    bool Choose(bool select) override;
};

}  // namespace tyrsk
