#include "gameCore/login/wizard/StepReikiRootTalent.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameConfigs/tables/FamilyStart.h"
#include "gameConfigs/tables/RoleSpiritRoot.h"
#include "gameConfigs/tables/RoleTalent.h"

namespace tyrsk {

using config::FamilyStart;
using config::RoleTalent;
using namespace ReikiRootElement;

/// The toggle of one root.
class ReikiRootItem : public Component {
public:
    /// Reports a change as a click does.
    void SetIsSelected(bool selected) { toggle->SetOn(selected); }

private:
    DECLARED(ReikiRootItem);

    void OnEnable() override {
        elementName->SetText(NameOf(rootIdx));
        toggle->SetOnSilently(Step()->IsToggleSelect(rootIdx));
    }
    void OnToggleChanged(bool isOn) { Step()->ChangeRootCount(rootIdx, isOn); }
    StepReikiRootTalent* Step() const { return GetNode()->FindInParents<StepReikiRootTalent>(); }

    Ref<Toggle> toggle;
    Ref<Label> elementName;
    int rootIdx = -1;
};

COMPONENT(ReikiRootItem, Component) {
    FIELD(toggle, elementName, rootIdx);
    HANDLER(OnToggleChanged);
}

COMPONENT(StepReikiRootTalent, Component) {
    FIELD(reikiRootItems, textMerits, textRoot, roleTalentGridView, familyTalentGridView);
    HANDLER(OnPreviousClick, OnNextClick);
}

void StepReikiRootTalent::InitData(int32_t nMerit) {
    _totalMerits = nMerit;
    for (int i = 0; i < int(_rootCountList.size()); ++i) _rootCountList[i] = IsBasic(i);

    std::vector<const RoleTalent*> roleTalents;
    RoleTalent::configs().FindAll([](const RoleTalent& talent) { return talent.playerTalent != 0; }, roleTalents);
    roleTalentGridView->SetItems(roleTalents);
    std::vector<const FamilyStart*> familyTalents;
    for (const FamilyStart& talent : FamilyStart::configs()) familyTalents.push_back(&talent);
    familyTalentGridView->SetItems(familyTalents);
}

void StepReikiRootTalent::OnEnable() {
    RefreshRoots();
    roleTalentGridView->RebindItemsControl();
    familyTalentGridView->RebindItemsControl();
}

// Roots

std::vector<int32_t> StepReikiRootTalent::ChosenRoots() const {
    std::vector<int32_t> roots;
    for (int i = Metal; i <= Light && roots.size() < QuintupleRoot; ++i) {
        if (_rootCountList[i]) roots.push_back(i);
    }
    return roots;
}

int32_t StepReikiRootTalent::RootKind() const {
    return _rootCountList[Sky] ? SpecialRoot_Sky : int32_t(ChosenRoots().size());
}

int32_t StepReikiRootTalent::RootMerits() const {
    const auto* kind = config::RoleSpiritRoot::Find(RootKind());
    return kind ? kind->costMerit : 0;
}

void StepReikiRootTalent::ChangeRootCount(int idx, bool selected) {
    _rootCountList.at(size_t(idx)) = selected;
    if (ChosenRoots().empty()) return reikiRootItems.at(idx)->SetIsSelected(true);

    if (selected && idx != Sky) {
        // A heavenly or a special root stands alone, and any root drives a special one out.
        const bool alone = _rootCountList[Sky] || !IsBasic(idx);
        for (int other = Metal; other <= Light; ++other) {
            if (other != idx && (alone || !IsBasic(other))) reikiRootItems.at(other)->SetIsSelected(false);
        }
    }
    if (ChosenRoots().size() > SingleRoot) _rootCountList[Sky] = false;
    RefreshRoots();
}

void StepReikiRootTalent::RefreshRoots() {
    const std::vector<int32_t> roots = ChosenRoots();
    textRoot->SetText(Format("{0}{1} {2}", NamesOf(roots), ReikiRootTypeName[RootKind()], RootMerits()));
    for (int i = 0; i < int(reikiRootItems.size()); ++i) {
        reikiRootItems[i]->SetActive(IsBasic(i) || roots.size() == SingleRoot);
    }
    RefreshMerits();
}

// Talents

bool StepReikiRootTalent::IsRoleTalentSelected(const RoleTalent& talent) const {
    return _selectedRoleTalents.Has(talent.id);
}

bool StepReikiRootTalent::SelectRoleTalent(const RoleTalent& talent, bool select) {
    return Choose(_selectedRoleTalents, talent, select);
}

bool StepReikiRootTalent::IsFamilyTalentSelected(const FamilyStart& talent) const {
    return _selectedFamilyTalents.Has(talent.id);
}

bool StepReikiRootTalent::SelectFamilyTalent(const FamilyStart& talent, bool select) {
    return Choose(_selectedFamilyTalents, talent, select);
}

bool StepReikiRootTalent::Choose(TalentChoice& choice, const TalentChoice::Talent& talent, bool select) {
    if (select && !TalentChoice::CheckCount(choice.Count() + 1)) return false;
    if (!choice.Select(talent, select)) return false;
    RefreshMerits();
    return true;
}

// Merit

int32_t StepReikiRootTalent::CostedMerit() const {
    return RootMerits() + _selectedRoleTalents.Cost() + _selectedFamilyTalents.Cost();
}

void StepReikiRootTalent::RefreshMerits() {
    textMerits->SetText(Format("{0}/{1}", CostedMerit(), _totalMerits));
}

void StepReikiRootTalent::OnNextClick() {
    if (!TalentChoice::CheckMerit(CostedMerit(), _totalMerits)) return;
    Wizard().SetRootAndTalent(RootKind(), ChosenRoots(), _selectedRoleTalents.Ids(), _selectedFamilyTalents.Ids());
    Wizard().CreateRecord();
}

}  // namespace tyrsk
