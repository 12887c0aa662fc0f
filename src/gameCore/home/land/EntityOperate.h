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

/// The buttons that float beneath the shadow in build mode, and the handle that stretches it into a batch.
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

    /// Null without a GameUI; the two functions below then do nothing.
    static EntityOperate* Current();
    static void Dismiss();
    /// Puts the buttons beneath the shadow, and the handle that far from its upper right corner.
    static void UpdateOperateUIposition(const BuildingUnit& shadow, const Vec3& extendOffset = {});

    /// Shows just these buttons, which act on `entity`.
    void ShowOperate(std::span<const uint8_t> codes, GameBuildingItem* entity);
    void ShowOperate(bool show);
    /// As near to that point as the buttons stay on the screen.
    void UpdatePosition(Vec2 screenPos);
    void UpdateExtendPosition(Vec2 screenPos);
    void OnButtonClicked(int idx);

private:
    DECLARED(EntityOperate);

    void AskToDelete(int32_t buildId);

    /// By number.
    std::vector<Ref<Button>> allOperateButtons;
    Ref<EntityOperateExtend> operateExtend;
    Ref<GameBuildingItem> operateTarget;
};

}  // namespace tyrsk
