#include "gameCore/character/equipment/RoleFabaoSetPage.h"

#include "Zevrin.CoreModule/Format.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/tools/SceneInstance.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/items/ItemCell.h"
#include "gameCore/world/entity/companion/FaBaoSetView.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/OwnRole.h"

namespace tyrsk {

COMPONENT(RoleFabaoSetNode, Component) {
    FIELD(equipPartIdx, icon, dropdown, textName, textHp, textMp, textSs);
    HANDLER(OnModePicked, OnEditClicked);
}

void RoleFabaoSetNode::SetData(std::shared_ptr<BaseRoleSync> role, std::shared_ptr<GameItemGrid> faBaoData) {
    roleData = std::move(role);
    fabaoData = std::move(faBaoData);
    RefreshUI();
}

void RoleFabaoSetNode::RefreshUI() {
    const bool worn = fabaoData && fabaoData->equipSpec() && fabaoData->tmpl();
    SetActive(worn);
    if (!worn) return;
    const tagEquipSpec& spec = *fabaoData->equipSpec();
    ShowItemIcon(*icon, fabaoData.get());
    textName->SetText(fabaoData->tmpl()->name);
    dropdown->SetValueSilently(spec.byMagicAttackTYpe);
    textHp->SetText(Format("{0}%", int(spec.byUseMagicHp)));
    textMp->SetText(Format("{0}%", int(spec.byUseMagicMp)));
    textSs->SetText(Format("{0}%", int(spec.byUseMagicSpirit)));
}

void RoleFabaoSetNode::SendPacket(uint8_t mode, uint8_t hp, uint8_t mp, uint8_t ss) {
    if (roleData && fabaoData) FaBaoSetView::SendSettings(roleData->dwId, *fabaoData, mode, hp, mp, ss);
}

void RoleFabaoSetNode::OnModePicked() {
    if (const tagEquipSpec* spec = fabaoData ? fabaoData->equipSpec().get() : nullptr) {
        SendPacket(uint8_t(dropdown->Value()), spec->byUseMagicHp, spec->byUseMagicMp, spec->byUseMagicSpirit);
        RefreshUI();  // shows the old mode until the server accepts the new one
    }
}

void RoleFabaoSetNode::OnEditClicked() {
    FaBaoSetView::Show(fabaoData);
}

COMPONENT(RoleFabaoSetPage, Component) {
    FIELD(setNodes, textSpriteUse, emptyHint);
}

RoleFabaoSetPage* RoleFabaoSetPage::Instance() {
    return SceneInstance<RoleFabaoSetPage>::Get();
}

void RoleFabaoSetPage::OnCreate() {
    SceneInstance<RoleFabaoSetPage>::Set(this);
}

void RoleFabaoSetPage::SetRoleData(std::shared_ptr<BaseRoleSync> role) {
    roleData = std::move(role);
    RefreshUI();
}

void RoleFabaoSetPage::RefreshUI() {
    if (!roleData) return;
    FaBaoSetView::SetRoleID(roleData->dwId);
    float spiritLeft = float(AttValue(*roleData, ActorAttrType::SpiritMax));
    bool wearsAny = false;
    for (const auto& node : setNodes) {
        const auto treasure = GetFaboByPos(node->equipPartIdx);
        node->SetData(roleData, treasure);
        if (!treasure) continue;
        spiritLeft -= float(treasure->tmpl()->MagicWeaponSpirit);
        wearsAny = true;
    }
    textSpriteUse->SetText(Format("{0}", spiritLeft));
    emptyHint->SetActive(!wearsAny);
}

RoleFabaoSetNode* RoleFabaoSetPage::GetSetNodeByPos(int32_t pos) const {
    for (const auto& node : setNodes) {
        if (node->equipPartIdx == pos) return node.Get();
    }
    return nullptr;
}

std::shared_ptr<GameItemGrid> RoleFabaoSetPage::GetFaboByPos(int32_t pos) const {
    auto grid = roleData ? Cache<ItemRegion>().GetItemGrid(Constants::EICT_Equip, pos, roleData->dwId) : nullptr;
    return grid && grid->tmpl() && !grid->tmpl()->isPetEquip ? grid : nullptr;  // pets wear collars at these positions
}

ON(TreasureSettingsChanged) {
    if (RoleFabaoSetPage* page = RoleFabaoSetPage::Instance()) page->RefreshUI();
}

}  // namespace tyrsk
