#pragma once

#include "engine/scene/Component.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/pets/PetLooks.h"

namespace engine {
class Animator;
}

namespace tyrsk {

class PetCombinePreviewPanel;
class PetDataPanel;
class PetSelectPanel;

/// The page that combines two pets into one. Each data panel holds one of the chosen pets.
class PetCombinePanel : public Component, public PetRegion::PetListener {
public:
    void Clear();

private:
    DECLARED(PetCombinePanel);

    void OnCreate() override;
    void OnEnable() override { Clear(); }
    void OnPetRemoved(int32_t petId) override;
    void OnPetDataUpdated(int32_t petId) override;
    void OnPetNameChanged(int32_t petId) override { OnPetDataUpdated(petId); }
    void SetPet1(const PetPtr& data);
    void SetPet2(const PetPtr& data);
    void TryPlayerCombineAnimate();
    /// Returns whether both pets are chosen. If not, shows which one is missing.
    bool CheckChoices() const;

    void OnSelectPet1Clicked();
    void OnSelectPet2Clicked();
    void OnPreviewClicked();
    void OnCombineClicked();

    Ref<PetDataPanel> pet1Panel, pet2Panel;
    Ref<PetSelectPanel> petSelect;
    Ref<PetCombinePreviewPanel> combinePreviewPanel;
    Ref<Animator> combineAnimator;
};

}  // namespace tyrsk
