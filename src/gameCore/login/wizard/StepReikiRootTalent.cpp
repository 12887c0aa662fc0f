#include "gameCore/login/wizard/StepReikiRootTalent.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameConfigs/tables/FamilyStart.h"
#include "gameConfigs/tables/RoleTalent.h"

namespace tyrsk {

using config::FamilyStart;
using config::RoleTalent;

COMPONENT(StepReikiRootTalent, Component) {
    FIELD(reikiRootItems, textMerits, textRoot, roleTalentGridView, familyTalentGridView);
    HANDLER(OnPreviousClick, OnNextClick);
}

void StepReikiRootTalent::InitData(int32_t nMerit) {
    totalMerits = nMerit;
    roots = {};
    roleTalentGridView->SetItems(TalentChoice::LeaderTalents());
    familyTalentGridView->SetItems(TalentChoice::FamilyTalents());
}

void StepReikiRootTalent::OnEnable() {
    RefreshRoots();
    roleTalentGridView->RebindItemsControl();
    familyTalentGridView->RebindItemsControl();
}

// Roots

void StepReikiRootTalent::ChangeRootCount(int idx, bool selected) {
    roots.Change(idx, selected);
    RefreshRoots();
}

void StepReikiRootTalent::RefreshRoots() {
    for (const auto& item : reikiRootItems) item->Show(roots);
    textRoot->SetText(roots.Describe(roots.Merits()));
    RefreshMerits();
}

// Talents

bool StepReikiRootTalent::IsRoleTalentSelected(const RoleTalent& talent) const {
    return selectedRoleTalents.Has(talent.id);
}

bool StepReikiRootTalent::SelectRoleTalent(const RoleTalent& talent, bool select) {
    return Choose(selectedRoleTalents, talent, select);
}

bool StepReikiRootTalent::IsFamilyTalentSelected(const FamilyStart& talent) const {
    return selectedFamilyTalents.Has(talent.id);
}

bool StepReikiRootTalent::SelectFamilyTalent(const FamilyStart& talent, bool select) {
    return Choose(selectedFamilyTalents, talent, select);
}

bool StepReikiRootTalent::Choose(TalentChoice& choice, const TalentChoice::Talent& talent, bool select) {
    if (select && !TalentChoice::CheckCount(choice.Count() + 1)) return false;
    if (!choice.Select(talent, select)) return false;
    RefreshMerits();
    return true;
}

// Merit

int32_t StepReikiRootTalent::CostedMerit() const {
    return roots.Merits() + selectedRoleTalents.Cost() + selectedFamilyTalents.Cost();
}

void StepReikiRootTalent::RefreshMerits() {
    textMerits->SetText(Format("{0}/{1}", CostedMerit(), totalMerits));
}

void StepReikiRootTalent::OnNextClick() {
    if (!TalentChoice::CheckMerit(CostedMerit(), totalMerits)) return;
    Wizard().SetRootAndTalent(roots.Kind(), roots.Elements(), selectedRoleTalents.Ids(), selectedFamilyTalents.Ids());
    Wizard().CreateRecord();
}

}  // namespace tyrsk
