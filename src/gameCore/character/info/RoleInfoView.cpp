#include "gameCore/character/info/RoleInfoView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Existing.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Button.h"
#include "gameBase/HotFix.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/WeaponUpgrade.h"
#include "gameCore/character/attributes/ActorAttrLabel.h"
#include "gameCore/character/breakthrough/BreakThroughDetail.h"
#include "gameCore/character/breakthrough/BreakThroughUtil.h"
#include "gameCore/character/disciples/DiscipleCommands.h"
#include "gameCore/character/equipment/RoleEquipPage.h"
#include "gameCore/character/equipment/RoleFabaoSetPage.h"
#include "gameCore/character/info/RoleInfoPage.h"
#include "gameCore/character/methods/RoleInfoSkillDetailView.h"
#include "gameCore/character/talents/CelebrityInfoView.h"
#include "gameCore/data/ActorRankUtil.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/StallRegion.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/HeadIcon.h"
#include "gameCore/ui/Redpoint.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/ui/dialogs/MessageInputBox.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/player/hud/BuffListPanels.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/hero/Hero.h"
#include "gameProtocal/tyrsk/social/Family.h"

namespace tyrsk {
namespace {

constexpr int32_t kPillType = 3;

bool IsTreasureReadyToRise(const std::shared_ptr<GameItemGrid>& slot) {
    const config::ItemTmpl* tmpl = slot->tmpl();
    const tagEquipSpec* spec = slot->equipSpec().get();
    if (!tmpl || !spec || tmpl->equip_position < Constants::Equip_Magic_Pos) return false;
    const auto* step = config::WeaponUpgrade::Find(spec->nLevel + tmpl->strengthenId);
    return step && spec->nCurLevelExp >= step->needSprite;
}

}  // namespace

COMPONENT(RoleInfoView, GameView) {
    FIELD(headIcon, buffView, roleEquipPage, roleFaBaoSetPage);
    FIELD(roleInfoPanelStatus, roleProfession, roleInfoPanelRelationship, roleInfoPanelCultivationMethod);
    FIELD(roleInfoSkillDetailView, breakThrough, repairRedpoint);
    FIELD(releaseButton, unsetButton, btnAddTalent, changeNameButton, btnChatShow);
    OPTIONAL(faBaoRedpoint, btnOrigin, btnUseItem, btnLast, btnNext);
    HANDLER(OnLastClicked, OnNextClicked, OnUseItemClicked, OnClickBtnAddTalent, OnClickUnsetBtn, OnRenameClicked,
            OnReleaseClicked, SendRoleToChat, OnClickBtnFixEquip, OnClickBtnEquipQiangHua, OnLevelBreakClicked,
            OnOriginClicked);
}

ON(FamilyMemberDied) {
    RoleInfoView::CloseFor(event.roleId);
}

void RoleInfoView::CloseFor(int32_t roleId) {
    auto* view = GameUI::Loaded<RoleInfoView>();
    if (view && view->roleInfo && view->roleInfo->dwId == roleId) view->Close();
}

void RoleInfoView::Show(const std::shared_ptr<BaseRoleSync>& role) {
    GameUI::Open("RoleInfoView", role);
}

bool RoleInfoView::OnBeforeOpen(const Any& param) {
    const auto* role = ParamAs<std::shared_ptr<BaseRoleSync>>(param);
    if (!role || !*role) return false;
    roleInfo = *role;
    roleList = Cache<RoleRegion>().GetRoleDatasWithoutDead();
    return true;
}

void RoleInfoView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<RoleRegion>().AddRoleDataListener(this);
}

void RoleInfoView::OnOpend() {
    VisitRole(roleInfo);
}

void RoleInfoView::OnClosed() {
    roleInfoSkillDetailView->Hide();
    HideItemTooltips();
}

void RoleInfoView::ShowSkillDetailView(std::shared_ptr<tagSkillMsgInfoExtend> skill) {
    roleInfoSkillDetailView->SetData(roleInfo, std::move(skill));
    roleInfoSkillDetailView->SetActive(true);
}

void RoleInfoView::VisitRole(std::shared_ptr<BaseRoleSync> role) {
    NetManager::Send(social::C2S_GetFamilyRoleList{role->dwId});
    roleInfoSkillDetailView->Hide();
    roleInfo = std::move(role);
    Redraw();
}

void RoleInfoView::UpdateActorInfo(int32_t dwId) {
    if (Cache<RoleRegion>().ResolveRoleId(dwId) != roleInfo->dwId) return;
    if (auto role = Cache<RoleRegion>().GetRoleData(dwId)) roleInfo = std::move(role);
    RedrawSoon();
}

void RoleInfoView::Redraw() {
    for (const auto& page :
         {roleInfoPanelStatus, roleProfession, roleInfoPanelRelationship, roleInfoPanelCultivationMethod}) {
        page->UpdateInfo(roleInfo);
    }
    roleEquipPage->UpdateInfo(roleInfo);
    roleFaBaoSetPage->SetRoleData(roleInfo);

    headIcon->ShowRole(roleInfo.get());
    buffView->SetRoleId(roleInfo->dwId);
    if (roleEquipPage->GetNode()->IsActive()) roleEquipPage->RefreshUI();
    RefreshButtons();
    RefreshBreakThrough();
    RefreshFaBaoRedpoint();
    ActorAttrLabel::ShowAll(GetNode(), roleInfo);
}

bool RoleInfoView::IsOwnRole() const {
    return Cache<RoleRegion>().GetRoleData(roleInfo->dwId) != nullptr;
}

void RoleInfoView::RefreshButtons() {
    const bool isPlayer = roleInfo->dwId == Cache<RoleRegion>().playerRoleId();
    const bool isDisciple = !isPlayer && IsOwnRole();
    for (const auto& forDisciples : {releaseButton, changeNameButton, btnChatShow}) forDisciples->SetActive(isDisciple);
    if (btnUseItem) btnUseItem->SetActive(IsOwnRole());
    btnAddTalent->SetActive(isPlayer);
    repairRedpoint->ChangeKey(isPlayer ? "RoleView.Repair" : "");
    if (btnOrigin) btnOrigin->SetActive(config::HeroQualification::Find(roleInfo->dwTypeId) != nullptr);
    unsetButton->SetActive(IsOwnRole() && roleInfo->nWorkState > 0);
    if (btnLast) btnLast->SetInteractable(Neighbour(-1) != nullptr);
    if (btnNext) btnNext->SetInteractable(Neighbour(1) != nullptr);
}

void RoleInfoView::RefreshBreakThrough() {
    breakThrough->SetActive(IsOwnRole() && ActorRankUtil::IsPeak(roleInfo->nLevel));
    breakThrough->Init(roleInfo);
}

void RoleInfoView::OnLevelBreakClicked() {
    if (const std::string obstacle = WhyNotBreakThrough(Existing(roleInfo)); !obstacle.empty())
        return Tip::Show(obstacle);
    BreakThroughUtil::Instance().StartBreakThrough(roleInfo);
    Close();
}

void RoleInfoView::RefreshFaBaoRedpoint() {
    if (!faBaoRedpoint) return;
    const ItemContainer* worn = Cache<ItemRegion>().GetItemsContainer(Constants::EICT_Equip, roleInfo->dwId);
    faBaoRedpoint->SetActive(worn && std::ranges::any_of(*worn, IsTreasureReadyToRise));
}

std::shared_ptr<BaseRoleSync> RoleInfoView::Neighbour(int offset) const {
    const auto shown = std::ranges::find(roleList, roleInfo->dwId, &BaseRoleSync::dwId);
    const auto index = shown - roleList.begin() + offset;
    return shown != roleList.end() && index >= 0 && index < std::ssize(roleList) ? roleList[index] : nullptr;
}

void RoleInfoView::StepBy(int offset) {
    if (auto role = Neighbour(offset)) VisitRole(std::move(role));
}

bool RoleInfoView::Match(const std::shared_ptr<GameItemGrid>& itemGrid) {
    const config::ItemTmpl* tmpl = itemGrid->tmpl();
    return tmpl && tmpl->type == kPillType && Existing(roleInfo).nLevel >= tmpl->use_level_min &&
           roleInfo->nLevel <= tmpl->use_level_max && !Cache<StallRegion>().FindStallGrid(itemGrid->item()->n64_serial);
}

void RoleInfoView::OnSelectItem(const ItemSelectView::Slots* selectedItem,
                                const ItemSelectView::Counts* selectedItemNum) {
    if (!selectedItem) return;
    for (size_t i = 0; i < selectedItem->size(); ++i) {
        (*selectedItem)[i]->RequestUsePetItem(roleInfo->dwId, (*selectedItemNum)[i]);
    }
}

void RoleInfoView::OnClickBtnAddTalent() {
    GameUI::Open("GameSelectTalentView");
}

void RoleInfoView::OpenHotFixView(std::string_view type, const std::string& viewName) {
    HotFix::CallType(type, "SetRoleData", roleInfo);
    GameUI::Open(viewName);
}

void RoleInfoView::OnOriginClicked() {
    if (const auto* kind = config::HeroQualification::Find(Existing(roleInfo).dwTypeId)) CelebrityInfoView::Show(*kind);
}

void RoleInfoView::OnClickUnsetBtn() {
    StopWorking(Existing(roleInfo));
}

// The next two functions store the role's id, because the window may show another role when the player answers.

void RoleInfoView::OnRenameClicked() {
    const auto rename = [roleId = Existing(roleInfo).dwId](const std::string& name) {
        NetManager::Send(hero::NET_C2S_hero_change_name{roleId, name});
    };
    MessageInputBox::AskName("请输入修改的名字", {this, rename});
}

void RoleInfoView::OnReleaseClicked() {
    const auto onAnswer = [roleId = Existing(roleInfo).dwId](uint8_t result, const Any&) {
        if (result == kDialogOk) NetManager::Send(hero::NET_C2S_hero_remove{roleId});
    };
    MessageBox::Show("你确定要放逐该弟子?", "确定", "取消", {this, onAnswer});
}

void RoleInfoView::SendRoleToChat() {
    auto* chat = GameUI::Loaded<ChatView>();
    if (!chat) return;
    chat->Open();
    chat->InsertRole(roleInfo.get());
}

}  // namespace tyrsk
