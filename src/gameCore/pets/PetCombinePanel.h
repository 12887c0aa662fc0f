#pragma once

#include "engine/scene/Component.h"
#include "gameCore/pets/PetLooks.h"

namespace engine {
class Animator;
}

namespace tyrsk {

class PetCombinePreviewPanel;
class PetDataPanel;
class PetSelectPanel;

/// The page on which two pets are made into one. Each choice is the pet of its data panel.
class PetCombinePanel : public Component {
public:
    void Clear();

private:
    DECLARED(PetCombinePanel);

    void OnEnable() override { Clear(); }
    void SetPet1(const PetPtr& data);
    void SetPet2(const PetPtr& data);
    void TryPlayerCombineAnimate();
    /// Says which is missing when it is false.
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
