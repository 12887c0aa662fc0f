#include "gameCore/character/death/RebirthSelectTalentView.h"

#include <algorithm>

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/FamilyStart.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameCore/character/death/DeathView.h"
#include "gameCore/character/figures/RoleTalentItem.h"
#include "gameCore/character/talents/RootChoice.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {

// The toggles and rows of the window for a new role, reused here. They report the player's choices to this window.
class RebirthReikiRootItem : public ReikiRootItem {};
class RebirthRoleTalentItem : public RoleTalentItem {};
class RebirthFamilyTalentItem : public FamilyTalentItem {};

COMPONENT(RebirthReikiRootItem, ReikiRootItem) {}
COMPONENT(RebirthRoleTalentItem, RoleTalentItem) {}
COMPONENT(RebirthFamilyTalentItem, FamilyTalentItem) {}

COMPONENT(RebirthSelectTalentView, GameView) {
    FIELD(reikiRootItems, textMerits, textRoot, roleTalentGridView, familyTalentGridView);
    HANDLER(OnNextClick);
}

void RebirthSelectTalentView::Show(DeathView& opener) {
    GameUI::Open("RebirthSelectTalentView", Ref<DeathView>(&opener));
}

void RebirthSelectTalentView::OnCreate() {
    roleTalentGridView->SetItems(TalentChoice::LeaderTalents());
    familyTalentGridView->SetItems(TalentChoice::FamilyTalents());
}

bool RebirthSelectTalentView::OnBeforeOpen(const Any& param) {
    const auto player = Cache<RoleRegion>().PlayerRoleAttData();
    const auto* opener = param.HasValue() ? ParamAs<Ref<DeathView>>(param) : nullptr;
    deathView = opener ? *opener : nullptr;
    totalMerits = player ? player->nMerit : 0;
    costedRootMerits = 0;
    roots = {};
    selectedRoleTalents = selectedFamilyTalents = {};
    roleTalentGridView->RebindItemsControl();
    familyTalentGridView->RebindItemsControl();
    RefreshView();
    return true;
}

void RebirthSelectTalentView::ChangeRootCount(int idx, bool selected) {
    roots.Change(idx, selected);
    ChangeRootCost(roots.Merits());
}

void RebirthSelectTalentView::ChangeRootCost(int32_t cost) {
    costedRootMerits = cost;
    RefreshView();
}

bool RebirthSelectTalentView::Choose(TalentChoice& choice, const TalentChoice::Talent& talent, bool select) {
    if (!choice.Select(talent, select)) return false;
    RefreshView();
    return true;
}

void RebirthSelectTalentView::RefreshView() {
    for (const auto& item : reikiRootItems) item->Show(roots);
    textRoot->SetText(roots.Describe(costedRootMerits));
    textMerits->SetText(Format("{0}/{1}", CostedMerit(), totalMerits));
}

void RebirthSelectTalentView::OnNextClick() {
    if (!TalentChoice::CheckMerit(CostedMerit(), totalMerits)) return;
    if (!TalentChoice::CheckCount(selectedRoleTalents.Count())) return;
    if (selectedFamilyTalents.Count() > TalentChoice::kMaxCount) {
        return Tip::Show(StringConfig::GetValue("FamilyTalentCountLimit"));
    }
    dulm::C2S_RoleReborn request{.cfr = {.nRoot = roots.Kind()}};
    std::ranges::copy(roots.Elements(), request.cfr.nRootType.begin());
    std::ranges::copy(selectedRoleTalents.Ids(), request.cfr.nSelectTalent.begin());
    std::ranges::copy(selectedFamilyTalents.Ids(), request.cfr.nSelectFamily.begin());
    if (deathView) {
        deathView->SetSendAndTotalCost(CostedMerit(), request);
    } else {
        NetManager::Send(request);
    }
    Close();
}

}  // namespace tyrsk
