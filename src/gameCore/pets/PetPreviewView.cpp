/*
 * Opens the windows that show one pet and keeps them in step with it. The Show functions pass on a
 * record, a shared record or an id, and OnBeforeOpen turns the window's parameter into a PetPtr
 * for detailPanel. From then on, notices about pets redraw or close the window, after detailPanel
 * has confirmed that they concern the shown pet.
 */
#include "gameCore/pets/PetPreviewView.h"

#include "Zevrin.CoreModule/Strings.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/pets/PetDataPanel.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/Waitting.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {
namespace {

/// Opens the view once the pet is in the list. Gives up after a while, and when the player leaves the server, which
/// clears the list.
Routine ShowOnceListed(int32_t petId) {
    const double end = Time::RealPrecise() + Waitting::kSilenceSeconds;
    co_await Until([=] {
        return Cache<PetRegion>().GetPet(petId) || !Cache<PetRegion>().PlayerPetList() || Time::RealPrecise() > end;
    });
    // The wait also ends at the time limit or when the list is cleared, so the pet is looked up
    // once more before the window opens.
    if (Cache<PetRegion>().GetPet(petId)) GameUI::Open("PetPreviewView", std::to_string(petId));
}

}  // namespace

COMPONENT(PetDetailView, GameView) {
    FIELD(detailPanel);
}

COMPONENT(PetPreviewView, PetDetailView) {
    FIELD(battleLimit);
}

COMPONENT(PetShowView, PetDetailView) {
    HANDLER(OnDetailClick);
}

void PetDetailView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<PetRegion>().AddPetListener(this);
}

bool PetDetailView::OnBeforeOpen(const Any& param) {
    PetPtr shown;
    if (const auto* text = param.TryAs<std::string>()) {
        if (const auto petId = TryParseInt(*text)) shown = Cache<PetRegion>().GetPet(*petId);
    } else if (const auto* record = param.TryAs<pet::tagPetInfo>()) {
        // The record in the player's list is preferred, because it changes along with the pet. A
        // pet that is not in the list gets a copy, which the PetPtr keeps alive.
        shown = Cache<PetRegion>().GetPet(record->baseRole.dwId);
        if (!shown) shown = std::make_shared<pet::tagPetInfo>(*record);
    } else if (const auto* shared = ParamAs<PetPtr>(param)) {
        shown = *shared;
    }
    if (shown) detailPanel->ShowAnew(shown);
    // A text that is not a number, or an id that is not in the list, ends here with false, and
    // detailPanel has not been touched.
    return shown != nullptr;
}

void PetDetailView::OnPetDataUpdated(int32_t petId) {
    if (detailPanel->Shows(petId)) detailPanel->RefreshUI();
}

void PetDetailView::OnPetAttChanged(int32_t petId) {
    if (detailPanel->Shows(petId)) detailPanel->RefreshEntries();
}

void PetDetailView::OnPetRemoved(int32_t petId) {
    if (detailPanel->Shows(petId)) Close();
}

void PetPreviewView::Show(const pet::tagPetInfo& pet) {
    GameUI::Open("PetPreviewView", pet);
}

void PetPreviewView::Show(int32_t petId) {
    if (const auto ui = GameUI::Instance()) RunRoutine(ui.Get(), ShowOnceListed(petId));
}

void PetPreviewView::RefreshBattleLImit() {
    battleLimit->SetText(PetLooks::BattleLimitOf(detailPanel->Data().get()));
}

void PetShowView::Show(const PetPtr& pet) {
    GameUI::Open("PetShowView", pet);
}

void PetShowView::OnDetailClick() {
    GameUI::Open("PetPreviewView", detailPanel->Data());
}

}  // namespace tyrsk
