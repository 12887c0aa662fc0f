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

/// Spends merit on the roots and talents of the next life. The DeathView that opened it, with a Ref to itself, sends
/// the choice once the player confirms there; without one this window sends it.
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
    /// The roots that the window opens with cost nothing.
    int32_t costedRootMerits = 0;
};

}  // namespace tyrsk
