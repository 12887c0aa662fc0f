#pragma once

#include "gameCore/character/points/PointPanel.h"
#include "gameCore/pets/PetEquips.h"

namespace engine {
class Image;
}

namespace tyrsk {

/// What every pet page is built on. It shows one pet, or none, in whichever parts and rows its layout has.
class PetDataPanel : public PointPanel, public PetEquips {
public:
    enum class Gauge { Hp, Mp, Exp };

    const PetPtr& Data() const { return data; }
    bool Shows(int32_t petId) const;
    /// Nothing for the pet that it has; another drops the temporary points.
    void SetData(const PetPtr& petData);
    /// As SetData, but redraws in any case.
    void ShowAnew(const PetPtr& petData) { petData == data ? RefreshUI() : SetData(petData); }
    virtual void RefreshUI();
    const BaseRoleSync* Subject() const override;
    void ShowGauge(Gauge gauge, Image& bar, Label& text) const;

protected:
    PetPtr data;

private:
    DECLARED(PetDataPanel);

    void OnStart() override { RefreshEntries(); }

    // Each may be empty.
    Ref<Label> petName, petLevel;
    Ref<IconImage> petIcon, realm;
    Ref<StateImage> petType;
    Ref<GameAvatar> petAvatar;
};

}  // namespace tyrsk
