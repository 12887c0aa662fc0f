#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Node.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/ui/tips/ItemPopupTextBuilder.h"

namespace engine {
class Label;
}

namespace tyrsk {

class RoleEquipItem;
class RoleUILoader;
class UIRoleAvatar;
struct BaseRoleSync;

/// The equipment of a role, with a RoleEquipItem for each position.
class RoleEquipPage : public Component, public ItemRegion::ItemListener, public IEquipSuitContent {
public:
    const std::shared_ptr<BaseRoleSync>& RoleInfo() const { return roleInfo; }
    /// Does not redraw.
    void UpdateInfo(std::shared_ptr<BaseRoleSync> role) { roleInfo = std::move(role); }
    void RefreshUI();
    void RefreshItem(int32_t pos);
    RoleEquipItem* GetEquipByPos(int32_t pos) const;
    void SetSelectItem(RoleEquipItem* item);

    void OnItemsDataInited() override { RefreshUI(); }
    void OnItemContainerUpdated(int32_t icType) override;
    void OnItemChanged(int32_t icType, int32_t itemPos) override;
    void GetExistedSuitParts(int32_t suitId, std::vector<int32_t>& outPartsHash) override;

private:
    DECLARED(RoleEquipPage);

    void OnCreate() override;
    void OnEnable() override { RefreshUI(); }
    const ItemContainer* WornItems() const;
    void RefreshScore();
    void RefreshAvatar();
    void RefreshSelectShow();

    std::vector<Ref<Node>> personOnly;
    Ref<Node> beastOnly;
    /// The rating, shown only for the player's role.
    Ref<Node> playerOnly;
    Ref<Label> score;
    /// Shows a person with the worn equipment. `roleFigure` shows a creature.
    Ref<UIRoleAvatar> roleAvatar2d;
    Ref<RoleUILoader> roleFigure;
    Ref<Node> selectEquipShow;

    std::vector<Ref<RoleEquipItem>> equips;
    Ref<RoleEquipItem> SelectItem;
    std::shared_ptr<BaseRoleSync> roleInfo;
};

}  // namespace tyrsk
