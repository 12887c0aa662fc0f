#pragma once

#include <cstdint>
#include <vector>

#include "gameConfigs/tables/FamilyStart.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameCore/character/figures/RoleTalentItem.h"
#include "gameCore/character/talents/RootChoice.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class CustomGridView;
class DeathView;

/// The player spends merit on the roots and talents of the next life. If DeathView has opened this window, DeathView
/// receives the choice and sends it when the player confirms the rebirth. Otherwise this window sends the choice.
class RebirthSelectTalentView : public GameView,
                                public IRootSelector,
                                public IRoleTalentSelector,
                                public IFamilyTalentSelector {
public:
    static void Show(DeathView& opener);

private:
    DECLARED(RebirthSelectTalentView);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;
    void ChangeRootCount(int idx, bool selected) override;
    bool IsRoleTalentSelected(const config::RoleTalent& talent) const override {
        return selectedRoleTalents.Has(talent.id);
    }
    bool IsFamilyTalentSelected(const config::FamilyStart& talent) const override {
        return selectedFamilyTalents.Has(talent.id);
    }
    bool SelectRoleTalent(const config::RoleTalent& talent, bool select) override {
        return Choose(selectedRoleTalents, talent, select);
    }
    bool SelectFamilyTalent(const config::FamilyStart& talent, bool select) override {
        return Choose(selectedFamilyTalents, talent, select);
    }

    bool Choose(TalentChoice& choice, const TalentChoice::Talent& talent, bool select);
    int32_t CostedMerit() const { return costedRootMerits + selectedRoleTalents.Cost() + selectedFamilyTalents.Cost(); }
    void ChangeRootCost(int32_t cost);
    void RefreshView();
    void OnNextClick();

    std::vector<Ref<ReikiRootItem>> reikiRootItems;
    Ref<Label> textMerits, textRoot;
    Ref<CustomGridView> roleTalentGridView, familyTalentGridView;

    Ref<DeathView> deathView;
    RootChoice roots;
    TalentChoice selectedRoleTalents, selectedFamilyTalents;
    int32_t totalMerits = 0;
    /// The merit that the changed roots cost. 0 until the player changes them, because the first roots are free.
    int32_t costedRootMerits = 0;
};

}  // namespace tyrsk
