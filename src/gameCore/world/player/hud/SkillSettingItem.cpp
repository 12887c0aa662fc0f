#include "gameCore/world/player/hud/SkillSettingItem.h"

#include <cmath>
#include <utility>

#include "engine/scene/Declare.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameCore/items/GameItemPopupBox.h"
#include "gameCore/ui/GameUI.h"

namespace tyrsk {
namespace {

using SkillItemType = SkillSettingPage::SkillItemType;

/// The icon, the name and the number of a skill or an item. If the role does not have it, icon and name are empty.
struct Look {
    const char* iconType;
    int icon = IconImage::kNoIcon;
    std::string name{};
    int32_t count = 0;
};

Look LookOf(SkillItemType type, int32_t id) {
    if (SkillSettingPage::IsItem(type)) {
        const auto slot = Cache<ItemRegion>().FindItemByTmplId(Constants::EICT_Bag, id);
        if (!slot || !slot->tmpl()) return {"item"};
        return {"item", slot->tmpl()->icon, slot->tmpl()->name,
                Cache<ItemRegion>().GetTotalItemNumByTmplId(Constants::EICT_Bag, id)};
    }
    const auto skill = Cache<SkillRegion>().GetRoleSkill(id, Cache<RoleRegion>().playerRoleId());
    const auto* tmpl = skill ? config::SkillTmpl::Find(skill->tagSkillMsgInfo.dwID) : nullptr;
    return tmpl ? Look{"skill", tmpl->icon, tmpl->skillName} : Look{"skill"};
}

/// The skill bar always puts the normal attack into this slot, so the player cannot change it.
bool IsNormalAttackSlot(const SkillSettingItem& slot) {
    return slot.ItemType == SkillItemType::Skill && slot.Index == 0;
}

}  // namespace

// The slot of the scheme

COMPONENT(SkillSettingItem, Component) {
    FIELD(itemIcon, itemCount, selectShow);
}

void SkillSettingItem::SetData(int32_t id, SkillItemType itemType, uint8_t index) {
    ID = id;
    ItemType = itemType;
    Index = index;
    RefreshUI();
}

void SkillSettingItem::RefreshUI() {
    const Look look = LookOf(ItemType, dragged ? 0 : ID);
    itemIcon->SetIcon(look.iconType, look.icon);
    itemCount->SetText(look.count > 0 ? std::to_string(look.count) : "");
}

bool SkillSettingItem::IsFreeFor(SkillItemType type) const {
    return ID == 0 && (type == ItemType || (SkillSettingPage::IsItem(type) && SkillSettingPage::IsItem(ItemType)));
}

void SkillSettingItem::OnPointerClick(const PointerEvent&) {
    Page().Refresh_SkillSettingList(IsFreeFor(Page().curPageType) ? Page().curPageType : ItemType);
    if (!IsNormalAttackSlot(*this)) Page().Select_SkillSettingItem(this);
}

bool SkillSettingItem::TakesDrag(const PointerEvent&) const {
    return !IsNormalAttackSlot(*this) && itemIcon->IconId() > 0;
}

void SkillSettingItem::OnBeginDrag(const PointerEvent&) {
    Page().ShowFloatedIcon(*itemIcon);
    dragged = true;
    RefreshUI();
}

void SkillSettingItem::OnDrag(const PointerEvent& event) {
    Page().ShowFloatedIconPosition(event.position);
}

void SkillSettingItem::OnEndDrag(const PointerEvent& event) {
    dragged = false;
    if (!Page().EndDrag()) return;
    const SkillSettingItem* target = Page().Get_SkillSettingItem_IdxByPosition(ItemType, event.position);
    if (!target || ID == 0) return RefreshUI();  // the last pill may have been used during the drag
    const int32_t displaced = target->ID;
    Page().UpdateConfigBy_SkillSettingListItem(ItemType, target->Index, ID);
    Page().UpdateConfigBy_SkillSettingListItem(ItemType, Index, displaced);
}

// The list entry

COMPONENT(SkillSettingListItem, ScrollItemsViewItem) {
    FIELD(skillName, skillIcon, itemCountText, stateImage);
    HANDLER(OnButtonSetClick);
}

void SkillSettingListItem::OnItemSourceChanged() {
    ID = *Item<int32_t>();
    const Look look = LookOf(Page().curPageType, ID);
    skillIcon->SetIcon(look.iconType, look.icon);
    skillName->SetText(look.name);
    itemCountText->SetText(SkillSettingPage::IsItem(Page().curPageType) ? std::to_string(look.count) : "");
    Update_SetButton_State();
}

void SkillSettingListItem::ShowSelect(bool isSelected) {
    stateImage->SetActive(isSelected);
    Update_SetButton_State();
}

bool SkillSettingListItem::IsInSelectedSlot() const {
    const SkillSettingItem* slot = Page().Get_SkillSettingItem_IdxByID(Page().curPageType, ID);
    return slot && slot->Index == Page().GetSelectItemIndex();
}

void SkillSettingListItem::Update_SetButton_State() {
    stateImage->SetState(IsInSelectedSlot() ? 0 : 1);
}

void SkillSettingListItem::OnButtonSetClick() {
    const int pos = Page().GetSelectItemIndex();
    if (pos >= 0)
        Page().UpdateConfigBy_SkillSettingListItem(Page().curPageType, uint8_t(pos), IsInSelectedSlot() ? 0 : ID);
}

void SkillSettingListItem::OnPointerClick(const PointerEvent& event) {
    if (Page().GetSelectItemIndex() < 0 || !SkillSettingPage::IsItem(Page().curPageType)) return;
    if (std::exchange(lastClickId, ID) != ID || !skillIcon->rectTransform()->ContainsScreenPoint(event.position))
        return;
    if (const auto slot = Cache<ItemRegion>().FindItemByTmplId(Constants::EICT_Bag, ID))
        GameUI::Instance()->itemPopupBox->ShowItem(slot->tmpl(), skillIcon->rectTransform());
}

bool SkillSettingListItem::TakesDrag(const PointerEvent& event) const {
    // The slots are to the left of the list, above its lower rows. So a slanted drag moves the entry, and a vertical
    // one scrolls the list. The way from the last icon to the nearest slot is almost vertical.
    constexpr float kSlant = 0.3f, kSlantFromIcon = 0.1f;
    const bool fromIcon = skillIcon->rectTransform()->ContainsScreenPoint(event.pressPosition);
    const Vec2 moved = event.position - event.pressPosition;
    return skillIcon->IconId() > 0 && std::abs(moved.x) > (fromIcon ? kSlantFromIcon : kSlant) * std::abs(moved.y);
}

void SkillSettingListItem::OnBeginDrag(const PointerEvent&) {
    Page().ShowFloatedIcon(*skillIcon);
}

void SkillSettingListItem::OnDrag(const PointerEvent& event) {
    Page().ShowFloatedIconPosition(event.position);
}

void SkillSettingListItem::OnEndDrag(const PointerEvent& event) {
    if (!Page().EndDrag()) return;
    if (const auto* target = Page().Get_SkillSettingItem_IdxByPosition(Page().curPageType, event.position)) {
        Page().UpdateConfigBy_SkillSettingListItem(Page().curPageType, target->Index, ID);
    }
}

}  // namespace tyrsk
