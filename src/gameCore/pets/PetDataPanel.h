#pragma once

#include "gameCore/character/points/PointPanel.h"
#include "gameCore/pets/PetEquips.h"

namespace engine {
class Image;
}

namespace tyrsk {

/// The base of every pet page. It shows one pet, or none, in the parts and rows that its layout has.
class PetDataPanel : public PointPanel, public PetEquips {
public:
    enum class Gauge { Hp, Mp, Exp };

    const PetPtr& Data() const { return data; }
    bool Shows(int32_t petId) const;
    /// Does nothing for the pet that is already shown. Another pet clears the temporary points.
    void SetData(const PetPtr& petData);
    /// Like SetData, but also redraws the pet that is already shown.
    void ShowAnew(const PetPtr& petData) { petData == data ? RefreshUI() : SetData(petData); }
    virtual void RefreshUI();
    const BaseRoleSync* Subject() const override;
    void ShowGauge(Gauge gauge, Image& bar, Label& text) const;

protected:
    PetPtr data;

private:
    DECLARED(PetDataPanel);

    void OnStart() override { RefreshEntries(); }

    // All of these are optional.
    Ref<Label> petName, petLevel;
    Ref<IconImage> petIcon, realm;
    Ref<StateImage> petType;
    Ref<GameAvatar> petAvatar;
};

}  // namespace tyrsk
