#pragma once

#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/pets/PetLooks.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class PetDataPanel;

/// A window that shows one pet. Its parameter is the pet's record, by value or as a PetPtr, or the id of one of the
/// player's pets as a text. It updates when the player's pet changes, and closes when the player loses the pet.
class PetDetailView : public GameView, public PetRegion::PetListener {
protected:
    Ref<PetDataPanel> detailPanel;

private:
    DECLARED(PetDetailView);

    void OnCreate() override;
    bool OnBeforeOpen(const Any& param) override;

    void OnPetDataUpdated(int32_t petId) override;
    void OnPetNameChanged(int32_t petId) override { OnPetDataUpdated(petId); }
    void OnPetEquipChanged(int32_t petId) override { OnPetDataUpdated(petId); }
    void OnPetAttChanged(int32_t petId) override;
    void OnPetRemoved(int32_t petId) override;
};

/// Shows everything about a pet, which may belong to another player.
class PetPreviewView : public PetDetailView {
public:
    static void Show(const pet::tagPetInfo& pet);
    /// Shows one of the player's pets as soon as it is in the list.
    static void Show(int32_t petId);

private:
    DECLARED(PetPreviewView);

    void OnOpend() override { RefreshBattleLImit(); }
    void RefreshBattleLImit();

    Ref<Label> battleLimit;
};

/// Shows a pet's model in a large picture.
class PetShowView : public PetDetailView {
public:
    static void Show(const PetPtr& pet);

private:
    DECLARED(PetShowView);

    void OnDetailClick();
};

}  // namespace tyrsk
