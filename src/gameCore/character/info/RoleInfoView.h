#pragma once

#include <memory>
#include <vector>

#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/items/picker/ItemSelectView.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Button;
}

namespace tyrsk {

class BreakThroughDetail;
class HeadIcon;
class PlayerBuffListPanel;
class Redpoint;
class RoleEquipPage;
class RoleFabaoSetPage;
class RoleInfoPage;
class RoleInfoSkillDetailView;
struct tagSkillMsgInfoExtend;

/// Shows a role of the player's family, or a child that belongs to the other parent's family.
class RoleInfoView : public GameView, public RoleRegion::RoleDataListener, public ItemSelectView::IFilterCallback {
public:
    static void Show(const std::shared_ptr<BaseRoleSync>& role);
    /// Closes the window if it shows this role.
    static void CloseFor(int32_t roleId);

    const std::shared_ptr<BaseRoleSync>& RoleInfo() const { return roleInfo; }
    void ShowSkillDetailView(std::shared_ptr<tagSkillMsgInfoExtend> skill);

    bool OnBeforeOpen(const Any& param) override;
    void OnCreate() override;
    void OnOpend() override;
    void OnClosed() override;

    void OnRoleAttChanged(int32_t dwId, int32_t, int32_t) override { UpdateActorInfo(dwId); }
    void OnRoleExpChanged(int32_t dwId) override { UpdateActorInfo(dwId); }
    void OnRoleLevelChanged(int32_t dwId) override { UpdateActorInfo(dwId); }
    void OnRoleStateChanged(int32_t dwId) override { UpdateActorInfo(dwId); }
    void OnRoleAvatarChanged(int32_t dwId) override { UpdateActorInfo(dwId); }
    void OnRoleDataUpdate(int32_t dwId) override { UpdateActorInfo(dwId); }
    void OnRoleDataRemove(int32_t dwId) override { CloseFor(dwId); }

    // The window in which the player chooses pills for the shown role
    std::string GetShowTitle() override { return "请选择丹药"; }
    bool Match(const std::shared_ptr<GameItemGrid>& itemGrid) override;
    void OnSelectItem(const ItemSelectView::Slots* selectedItem,
                      const ItemSelectView::Counts* selectedItemNum) override;
    bool IsSupportSelectNum() override { return true; }
    bool IsShowSearchBox() override { return true; }

private:
    DECLARED(RoleInfoView);

    void UpdateActorInfo(int32_t dwId);
    /// Shows a role and requests its relatives.
    void VisitRole(std::shared_ptr<BaseRoleSync> role);
    void Redraw() override;
    /// Returns false for a child that belongs to the other parent's family. The player can view this child, but not
    /// change it.
    bool IsOwnRole() const;
    void RefreshButtons();
    void RefreshBreakThrough();
    void RefreshFaBaoRedpoint();
    /// Returns the role `offset` places after the shown one in `roleList`, or null.
    std::shared_ptr<BaseRoleSync> Neighbour(int offset) const;
    void StepBy(int offset);

    void OnLastClicked() { StepBy(-1); }
    void OnNextClicked() { StepBy(1); }
    void OnUseItemClicked() { ItemSelectView::Show(this); }
    void OnLevelBreakClicked();
    void OnClickBtnAddTalent();
    void OnClickUnsetBtn();
    void OnOriginClicked();
    void OnRenameClicked();
    void OnReleaseClicked();
    void SendRoleToChat();

    // For buttons in the layout of a hot-fix module. The windows that they open are part of that module too.
    void OnClickBtnFixEquip() { OpenHotFixView("KethraHotFix.equip.EquipRepairView", "EquipRepairView"); }
    void OnClickBtnEquipQiangHua() { OpenHotFixView("KethraHotFix.fabao.FaBaoView", "FaBaoView"); }
    void OpenHotFixView(std::string_view type, const std::string& viewName);

    Ref<HeadIcon> headIcon;
    Ref<BreakThroughDetail> breakThrough;
    Ref<PlayerBuffListPanel> buffView;
    Ref<RoleInfoPage> roleInfoPanelStatus, roleProfession, roleInfoPanelRelationship, roleInfoPanelCultivationMethod;
    Ref<RoleInfoSkillDetailView> roleInfoSkillDetailView;
    Ref<RoleEquipPage> roleEquipPage;
    Ref<RoleFabaoSetPage> roleFaBaoSetPage;
    Ref<Node> releaseButton, unsetButton, btnAddTalent, changeNameButton, btnChatShow, btnOrigin, btnUseItem;
    Ref<Button> btnLast, btnNext;
    /// Shows whether the player's role wears broken equipment. Off for any other role.
    Ref<Redpoint> repairRedpoint;
    /// Optional. Visible while a worn flying treasure can be upgraded.
    Ref<Node> faBaoRedpoint;

    std::shared_ptr<BaseRoleSync> roleInfo;
    /// The roles that were alive when the window opened, for the buttons "previous" and "next".
    std::vector<std::shared_ptr<BaseRoleSync>> roleList;
};

}  // namespace tyrsk
