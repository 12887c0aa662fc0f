#pragma once

#include <array>
#include <vector>

#include "gameCore/character/figures/RoleTalentItem.h"
#include "gameCore/character/talents/ReikiRootElement.h"
#include "gameCore/character/talents/TalentChoice.h"
#include "gameCore/login/wizard/RecordView.h"

namespace config {
struct FamilyStart;
}

namespace tyrsk {

class CustomGridView;
class ReikiRootItem;

/// The wizard's last step: merit is spent on the leader's spirit roots and on talents.
class StepReikiRootTalent : public RecordStep, public IRoleTalentSelector {
public:
    /// Starts the roots anew; the chosen talents stay.
    void InitData(int32_t nMerit);

    bool IsToggleSelect(int idx) const { return _rootCountList.at(size_t(idx)); }
    /// A root's toggle has changed. Toggles that have to follow report here in turn, before this returns.
    void ChangeRootCount(int idx, bool selected);

    bool IsRoleTalentSelected(const config::RoleTalent& talent) const override;
    bool SelectRoleTalent(const config::RoleTalent& talent, bool select) override;
    bool IsFamilyTalentSelected(const config::FamilyStart& talent) const;
    bool SelectFamilyTalent(const config::FamilyStart& talent, bool select);

private:
    DECLARED(StepReikiRootTalent);

    void OnEnable() override;
    void OnPreviousClick() { Wizard().ShowPanel(PanelType::PanelLeaderInfo); }
    void OnNextClick();

    bool Choose(TalentChoice& choice, const TalentChoice::Talent& talent, bool select);
    /// In ascending order, without the heavenly mark.
    std::vector<int32_t> ChosenRoots() const;
    /// The key of RoleSpiritRoot.
    int32_t RootKind() const;
    int32_t RootMerits() const;
    int32_t CostedMerit() const;
    void RefreshMerits();
    void RefreshRoots();

    std::vector<Ref<ReikiRootItem>> reikiRootItems;
    Ref<Label> textMerits;
    Ref<Label> textRoot;
    Ref<CustomGridView> roleTalentGridView;
    Ref<CustomGridView> familyTalentGridView;

    /// By element; the first is the heavenly mark.
    std::array<bool, ReikiRootElement::ReikiRootName.size()> _rootCountList{};
    int32_t _totalMerits = 0;
    TalentChoice _selectedRoleTalents;
    TalentChoice _selectedFamilyTalents;
};

}  // namespace tyrsk
