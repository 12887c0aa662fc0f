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

/// The attack settings of the flying treasure in one place. Hidden while that is empty.
class RoleFabaoSetNode : public Component {
public:
    void SetData(std::shared_ptr<BaseRoleSync> role, std::shared_ptr<GameItemGrid> faBaoData);
    void RefreshUI();
    /// Nothing when the treasure has these values.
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

/// A role's worn flying treasures, and the spirit that they leave it.
class RoleFabaoSetPage : public Component {
public:
    /// The page that was created last; null when there is none.
    static RoleFabaoSetPage* Instance();

    void SetRoleData(std::shared_ptr<BaseRoleSync> role);
    void RefreshUI();
    /// Null when the page does not show that place.
    RoleFabaoSetNode* GetSetNodeByPos(int32_t pos) const;
    /// Null for an empty place.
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
