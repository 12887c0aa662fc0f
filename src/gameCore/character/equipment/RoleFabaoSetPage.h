#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Node.h"
#include "gameBase/Prelude.h"

namespace engine {
class Dropdown;
class Label;
}  // namespace engine

namespace tyrsk {

class GameItemGrid;
class IconImage;
struct BaseRoleSync;

/// The attack settings of the flying treasure at one position. Hidden when the position is empty.
class RoleFabaoSetNode : public Component {
public:
    void SetData(std::shared_ptr<BaseRoleSync> role, std::shared_ptr<GameItemGrid> faBaoData);
    void RefreshUI();
    /// Does nothing when the treasure already has these values.
    void SendPacket(uint8_t mode, uint8_t hp, uint8_t mp, uint8_t ss);

    int32_t equipPartIdx = 18;

private:
    DECLARED(RoleFabaoSetNode);

    void OnModePicked();
    void OnEditClicked();

    Ref<IconImage> icon;
    Ref<Dropdown> dropdown;
    Ref<Label> textName, textHp, textMp, textSs;
    std::shared_ptr<GameItemGrid> fabaoData;
    std::shared_ptr<BaseRoleSync> roleData;
};

/// The flying treasures that a role wears, and the role's remaining spirit.
class RoleFabaoSetPage : public Component {
public:
    /// The page that was created last, or null.
    static RoleFabaoSetPage* Instance();

    void SetRoleData(std::shared_ptr<BaseRoleSync> role);
    void RefreshUI();
    /// Null when the page does not show this position.
    RoleFabaoSetNode* GetSetNodeByPos(int32_t pos) const;
    /// Null when the position holds no treasure.
    std::shared_ptr<GameItemGrid> GetFaboByPos(int32_t pos) const;

private:
    DECLARED(RoleFabaoSetPage);

    void OnCreate() override;
    void OnEnable() override { RefreshUI(); }

    std::vector<Ref<RoleFabaoSetNode>> setNodes;
    Ref<Label> textSpriteUse;
    Ref<Node> emptyHint;
    std::shared_ptr<BaseRoleSync> roleData;
};

}  // namespace tyrsk
