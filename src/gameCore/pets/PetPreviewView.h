#pragma once

#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/pets/PetLooks.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class PetDataPanel;

/// A window of one pet. Its parameter is the record, by value or as a PetPtr, or the id of a listed pet as a text. It
/// follows a pet of the player's own, and closes with its loss.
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

/// Everything about a pet, which may be somebody else's.
class PetPreviewView : public PetDetailView {
public:
    static void Show(const pet::tagPetInfo& pet);
    /// One of the player's own, as soon as it is listed.
    static void Show(int32_t petId);

private:
    DECLARED(PetPreviewView);

    void OnOpend() override { RefreshBattleLImit(); }
    void RefreshBattleLImit();

    Ref<Label> battleLimit;
};

/// A pet's model at large.
class PetShowView : public PetDetailView {
public:
    static void Show(const PetPtr& pet);

private:
    DECLARED(PetShowView);

    void OnDetailClick();
};

}  // namespace tyrsk
