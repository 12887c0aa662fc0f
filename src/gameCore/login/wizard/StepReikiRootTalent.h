#pragma once

#include <vector>

#include "gameCore/character/figures/RoleTalentItem.h"
#include "gameCore/character/talents/RootChoice.h"
#include "gameCore/character/talents/TalentChoice.h"
#include "gameCore/login/wizard/RecordView.h"

namespace config {
struct FamilyStart;
}

namespace tyrsk {

class CustomGridView;

/// The wizard's last step: the player spends merit on the leader's spirit roots and on talents.
class StepReikiRootTalent : public RecordStep,
                            public IRootSelector,
                            public IRoleTalentSelector,
                            public IFamilyTalentSelector {
public:
    /// Resets the roots, but keeps the chosen talents.
    void InitData(int32_t nMerit);

    bool IsToggleSelect(int idx) const { return roots.Has(idx); }
    void ChangeRootCount(int idx, bool selected) override;

    bool IsRoleTalentSelected(const config::RoleTalent& talent) const override;
    bool SelectRoleTalent(const config::RoleTalent& talent, bool select) override;
    bool IsFamilyTalentSelected(const config::FamilyStart& talent) const override;
    bool SelectFamilyTalent(const config::FamilyStart& talent, bool select) override;

private:
    DECLARED(StepReikiRootTalent);

    void OnEnable() override;
    void OnPreviousClick() { Wizard().ShowPanel(PanelType::PanelLeaderInfo); }
    void OnNextClick();

    bool Choose(TalentChoice& choice, const TalentChoice::Talent& talent, bool select);
    int32_t CostedMerit() const;
    void RefreshMerits();
    void RefreshRoots();

    std::vector<Ref<ReikiRootItem>> reikiRootItems;
    Ref<Label> textMerits;
    Ref<Label> textRoot;
    Ref<CustomGridView> roleTalentGridView;
    Ref<CustomGridView> familyTalentGridView;

    RootChoice roots;
    int32_t totalMerits = 0;
    TalentChoice selectedRoleTalents;
    TalentChoice selectedFamilyTalents;
};

}  // namespace tyrsk
