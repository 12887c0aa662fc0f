#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace engine {
class Button;
}

namespace tyrsk {

class BuildingUnit;
class EntityOperateExtend;
class GameBuildingItem;

/// The buttons below the shadow (the preview of a building) in build mode, and the handle that stretches the shadow
/// into a batch of several buildings.
class EntityOperate : public Component {
public:
    static constexpr uint8_t EnumButtonIdx_Confirm = 0;
    static constexpr uint8_t EnumButtonIdx_Cancel = 1;
    static constexpr uint8_t EnumButtonIdx_Delete = 2;
    static constexpr uint8_t EnumButtonIdx_Edit = 3;
    static constexpr uint8_t EnumButtonIdx_Exist = 4;

    static constexpr uint8_t Code_NewBuilding[] = {EnumButtonIdx_Confirm, EnumButtonIdx_Cancel};
    static constexpr uint8_t Code_EditBuilding[] = {EnumButtonIdx_Confirm, EnumButtonIdx_Cancel, EnumButtonIdx_Delete};
    static constexpr uint8_t Code_Normal[] = {EnumButtonIdx_Delete, EnumButtonIdx_Edit};
    static constexpr std::span<const uint8_t> Code_Hide{};

    /// Returns null without a GameUI. The two functions below then do nothing.
    static EntityOperate* Current();
    static void Dismiss();
    /// Moves the buttons below the shadow, and the handle to the shadow's upper right corner plus `extendOffset`.
    static void UpdateOperateUIposition(const BuildingUnit& shadow, const Vec3& extendOffset = {});

    /// Shows only the buttons `codes`, which act on `entity`.
    void ShowOperate(std::span<const uint8_t> codes, GameBuildingItem* entity);
    void ShowOperate(bool show);
    /// Moves the buttons to `screenPos`, or as near to it as they fit on the screen.
    void UpdatePosition(Vec2 screenPos);
    void UpdateExtendPosition(Vec2 screenPos);
    void OnButtonClicked(int idx);

private:
    DECLARED(EntityOperate);

    void AskToDelete(int32_t buildId);

    /// Indexed by `EnumButtonIdx_` constants.
    std::vector<Ref<Button>> allOperateButtons;
    Ref<EntityOperateExtend> operateExtend;
    Ref<GameBuildingItem> operateTarget;
};

}  // namespace tyrsk
