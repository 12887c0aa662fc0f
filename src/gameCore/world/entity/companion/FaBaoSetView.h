#pragma once

#include <memory>

#include "gameCore/ui/GameView.h"

namespace engine {
class Dropdown;
class Label;
class Slider;
}  // namespace engine

namespace tyrsk {

class GameItemGrid;

/// Sets when a worn flying treasure attacks by itself.
class FaBaoSetView : public GameView {
public:
    static void Show(const std::shared_ptr<GameItemGrid>& treasure);

    /// Sets the role that wears the treasure.
    static void SetRoleID(int32_t roleId);

    /// Does nothing when the treasure already has these values. Does not change the client's copy, because the server's
    /// reply does so.
    static void SendSettings(int32_t roleId, const GameItemGrid& treasure, uint8_t mode, uint8_t hp, uint8_t mp,
                             uint8_t ss);

    bool OnBeforeOpen(const Any& param) override;
    void OnOpend() override { RefreshUI(); }
    void RefreshUI();
    void OnClickBtnSave();
    void SendPacket(uint8_t mode, uint8_t hp, uint8_t mp, uint8_t ss);

private:
    DECLARED(FaBaoSetView);
    void ShowValues();

    Ref<Dropdown> dropdown;
    Ref<Slider> hpSlider, mpSlider, ssSlider;
    Ref<Label> textHp, textMp, textSs;
    std::shared_ptr<GameItemGrid> fabaoData;
};

}  // namespace tyrsk
