#pragma once

#include "gameCore/data/regions/OtherBuffRegion.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/pets/PetEquips.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Label;
}

namespace tyrsk {

class Countdown;
class PetCombinePanel;
class PetDataPanel;
class ScrollItemsView;
class SelectableButton;

/// Shows the player's pets and the pages for training the selected one. Listens while hidden too, because the server's
/// report of spent points must clear the temporary points.
class PetView : public GameView,
                public PetEquips,
                public PetRegion::PetListener,
                public RoleRegion::RoleDataListener,
                public OtherBuffRegion::OtherBuffListener {
public:
    void OnCombineSucccess();
    /// Refreshes the fight switch, or the countdown or level limit that replaces it.
    void RefreshState();

private:
    DECLARED(PetView);
    class UseItemCallback;

    void OnCreate() override;
    void OnOpend() override;

    void OnPetDataUpdated(int32_t petId) override;
    void OnPetAdded(int32_t) override { RefreshPetList(); }
    void OnPetRemoved(int32_t petId) override;
    void OnPetStateChanged(int32_t petId) override { OnPetDataUpdated(petId); }
    void OnPetNameChanged(int32_t petId) override;
    void OnPetAttChanged(int32_t petId) override;
    void OnPetAttPointChanged(int32_t petId) override;
    void OnPetEquipChanged(int32_t petId) override;
    void OnRoleAttChanged(int32_t dwId, int32_t attType, int32_t) override;
    void OnRoleLevelChanged(int32_t) override { RefreshState(); }
    void OnOtherBuffListDataInited() override { OnOtherBuffListUpdated(); }
    void OnOtherBuffListUpdated() override;
    void OnOtherBuffChanged(int32_t) override { OnOtherBuffListUpdated(); }

    /// Redraws the pages that show attributes.
    void Redraw() override;
    bool IsShown(int32_t petId) const;
    /// Returns -1 when the pet is not in the list.
    int GetPetListItemIndex(int32_t petId) const;
    std::vector<PetDataPanel*> Pages() const;
    void FillPetList();
    void RefreshPetList();
    void ShowPet(const PetPtr& pd);
    void RefreshPetListItem(int32_t petId);
    void RefreshPetInfo();
    void RefreshPanels();

    void OnPetSelectChanged();
    void OnFightSwitched(bool isSelect);
    void OnModelClicked();
    void OnUseItemClick();
    void SendPetToChat();

    Ref<ScrollItemsView> petList;
    Ref<Label> petName, petLevel, battleLimit;
    Ref<StateImage> petType;
    Ref<GameAvatar> petAvatar;
    Ref<Node> img_bind, noPetHint;
    Ref<SelectableButton> petState;
    Ref<Countdown> petReviveTime;
    /// `skillPanel` is the page for washing a pet (PetWashPanel). `realmPanel` is optional.
    Ref<PetDataPanel> basePanel, addPointPanel, skillPanel, realmPanel, tipsPanel;
    Ref<PetCombinePanel> combinePanel;

    PetPtr showPetData;
};

}  // namespace tyrsk
