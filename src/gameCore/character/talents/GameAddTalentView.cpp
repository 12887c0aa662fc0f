/*
 * Lets the player choose talents and pay for them with merit. OnBeforeOpen loads the merit and the
 * owned talents, then offers the remaining ones in the grid. Each selection passes through
 * SelectRoleTalent, where TalentChoice decides whether it is accepted and the cost display
 * follows. OnNextClick checks cost and count, sends the chosen ids and closes the window.
 */
#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameCore/character/figures/RoleTalentItem.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameView.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/dulm/Talents.h"

namespace tyrsk {

using config::RoleTalent;

namespace {

// Offers table rows with gameTalent 1 that the role does not own yet, in ascending quality. The
// stable sort keeps rows of equal quality in the order in which FindAll delivered them. The
// pointers refer to the table's rows, not to copies.
std::vector<const RoleTalent*> TalentsToBuy(const std::vector<dulm::TalentSync>& owned) {
    std::vector<const RoleTalent*> offered;
    const auto isOffered = [&](const RoleTalent& talent) {
        return talent.gameTalent == 1 && std::ranges::find(owned, talent.id, &dulm::TalentSync::id) == owned.end();
    };
    RoleTalent::configs().FindAll(isOffered, offered);
    std::ranges::stable_sort(offered, {}, &RoleTalent::quality);
    return offered;
}

}  // namespace

/// The player buys talents for the player's role with merit. Other code opens this window as "GameSelectTalentView".
class GameAddTalentView : public GameView, public IRoleTalentSelector {
    DECLARED(GameAddTalentView);

    bool OnBeforeOpen(const Any& param) override;
    bool IsRoleTalentSelected(const RoleTalent& talent) const override { return selectedRoleTalents.Has(talent.id); }
    bool SelectRoleTalent(const RoleTalent& talent, bool select) override;
    void RefreshMerits() { textMerits->SetText(Format("{0}/{1}", selectedRoleTalents.Cost(), totalMerits)); }
    void OnNextClick();

    Ref<Label> textMerits;
    Ref<CustomGridView> roleTalentGridView;
    TalentChoice selectedRoleTalents;
    int32_t totalMerits = 0;
};

COMPONENT(GameAddTalentView, GameView) {
    FIELD(textMerits, roleTalentGridView);
    HANDLER(OnNextClick);
}

bool GameAddTalentView::OnBeforeOpen(const Any&) {
    const auto player = Cache<RoleRegion>().PlayerRoleAttData();
    const auto role = Cache<RoleRegion>().PlayerBaseRoleData();
    if (!player || !role) return false;

    totalMerits = player->nMerit;
    // Starts from an empty choice, so nothing selected at an earlier opening is carried over.
    selectedRoleTalents = {};
    for (const dulm::TalentSync& owned : role->sTalent) {
        // Owned ids that the talent table does not contain are skipped.
        if (const RoleTalent* talent = RoleTalent::Find(owned.id)) selectedRoleTalents.AddOwned(*talent);
    }
    RefreshMerits();
    // Comes after the choice is filled, because IsRoleTalentSelected answers from it.
    roleTalentGridView->SetItems(TalentsToBuy(role->sTalent));
    return true;
}

bool GameAddTalentView::SelectRoleTalent(const RoleTalent& talent, bool select) {
    // A refused selection leaves the merit display untouched, and false tells the caller that
    // nothing changed.
    if (!selectedRoleTalents.Select(talent, select)) return false;
    RefreshMerits();
    return true;
}

void GameAddTalentView::OnNextClick() {
    // A failed check returns before anything is sent, so the window stays open with the selection
    // intact.
    if (!TalentChoice::CheckMerit(selectedRoleTalents.Cost(), totalMerits)) return;
    if (!TalentChoice::CheckCount(selectedRoleTalents.Count())) return;
    dulm::C2S_BuyTalent request{.nTalent = selectedRoleTalents.Ids()};
    // Brings the list to exactly kMaxCount entries: a shorter one is padded with zeros, and a
    // longer one would be cut.
    request.nTalent.resize(TalentChoice::kMaxCount);
    NetManager::Send(request);
    Close();
}

}  // namespace tyrsk
