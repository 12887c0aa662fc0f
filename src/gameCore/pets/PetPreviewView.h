#pragma once

#include "gameCore/pets/PetLooks.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class PetDataPanel;

/// A window of one pet. Its parameter is the record, by value or as a PetPtr, or the id of a listed pet as a text.
class PetDetailView : public GameView {
protected:
    Ref<PetDataPanel> detailPanel;

private:
    DECLARED(PetDetailView);

    bool OnBeforeOpen(const Any& param) override;
};

/// Everything about a pet, which may be somebody else's.
class PetPreviewView : public PetDetailView {
public:
    static void Show(const pet::tagPetInfo& pet);
    /// One of the player's own.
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
