#include "gameCore/world/player/hud/SkillPanel.h"

#include <algorithm>
#include <ranges>

#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/player/PlayerController.h"
#include "gameCore/world/player/hud/BarContents.h"
#include "gameCore/world/player/hud/SkillItem.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/VisualFieldEntity.h"
#include "gameCore/world/scene/mapviews/SceneMapView.h"

namespace tyrsk {
namespace {

using Buttons = std::span<const Ref<SkillItem>>;

constexpr int32_t kMarkMapSkill = 10106;

template <class Test>
SkillItem* FindLast(Buttons buttons, Test test) {
    for (const auto& button : buttons | std::views::reverse) {
        if (test(*button)) return button.Get();
    }
    return nullptr;
}

SkillItem* FindSkill(Buttons buttons, int32_t skillId) {
    return FindLast(buttons, [&](const SkillItem& button) { return button.skillId() == skillId; });
}

/// Gives each button the next id. Skips buttons with a fixed skill, and empties the buttons that are left over.
void Fill(Buttons buttons, std::span<const int32_t> ids) {
    size_t next = 0;
    for (const auto& button : buttons) {
        if (button->isFixedBindingSkill()) {
            button->ResetFixedBindingSkillData();
        } else {
            button->SetSkillData(next < ids.size() ? ids[next++] : 0, false);
        }
    }
}

}  // namespace

COMPONENT(SkillPanel, Component) {
    FIELD(skills, spSkills, items);
    OPTIONAL(operateSkill, operateButton, mCancelArea);
    HANDLER(ShowOperateButton, OnOperateButtonClick);
}

ON(SavedSettingsArrived) {
    if (SkillPanel* bar = SkillPanel::Current()) bar->RefreshPlan();
}

SkillPanel* SkillPanel::Current() {
    const PlayerController* controller = PlayerController::Current();
    return controller ? controller->skillsPanel.Get() : nullptr;
}

void SkillPanel::OnCreate() {
    Cache<SkillRegion>().AddSkillListener(this);
    Cache<ItemRegion>().AddItemListener(this);
    RefreshPlan();
    RefreshOpetateSkill(0);
}

void SkillPanel::OnUpdated() {
    for (const auto* row : {&skills, &spSkills, &items}) {
        for (const auto& button : *row | std::views::reverse) button->OnUpdated();
    }
    if (operateSkill) operateSkill->OnUpdated();
}

// Filling the rows

void SkillPanel::RefreshPlan() {
    RefreshItem();
    RefreshPanel(Cache<RoleRegion>().ControllorId());
}

void SkillPanel::RefreshPanel(int32_t dwId) {
    RefreshSkill(dwId);
    RefreshSpSkill(dwId);
    if (operateSkill) RefreshOpetateSkill(operateSkill->skillId());
}

void SkillPanel::RefreshSkill(int32_t roleId) {
    if (skills.empty()) return;
    roleId = Cache<RoleRegion>().ResolveRoleId(roleId);
    RefreshNormalAttack(roleId);
    const Buttons others = Buttons(skills).subspan(1);
    if (roleId != Cache<RoleRegion>().playerRoleId())
        return Fill(others, BarSkillsOf(roleId, Constants::kSkillTypeNormal));
    const auto plan = PlayerSetting::Instance().GetSkillConfig();
    Fill(others, std::span(plan).subspan(1));
}

void SkillPanel::RefreshNormalAttack(int32_t roleId) {
    const SkillRegion::SkillList* list = Cache<SkillRegion>().GetRoleSkillList(roleId);
    if (!list) return;
    for (const auto& skill : *list) {
        const auto* show = config::SkillShow::Find(ShortId(skill->tagSkillMsgInfo.dwID));
        if (!show || show->skillLabel != Constants::kSkillTypeNormalAttack) continue;
        if (roleId == Cache<RoleRegion>().playerRoleId()) PlayerSetting::Instance().SetNormalSkillConfig(0, show->id);
        if (skills[0]->isFixedBindingSkill()) return skills[0]->ResetFixedBindingSkillData();
        return skills[0]->SetSkillData(show->id, true);
    }
}

void SkillPanel::RefreshSpSkill(int32_t roleId) {
    roleId = Cache<RoleRegion>().ResolveRoleId(roleId);
    if (roleId == Cache<RoleRegion>().playerRoleId()) {
        Fill(spSkills, PlayerSetting::Instance().GetSpSkillConfig());
    } else if (Cache<SkillRegion>().GetRoleSkillList(roleId)) {
        Fill(spSkills, BarSkillsOf(roleId, Constants::kSkillTypeSpecial));
    }
    ShowHighlight();
}

void SkillPanel::RefreshItem() {
    const auto plan = PlayerSetting::Instance().GetItemConfig();
    const size_t firstEmpty = std::ranges::find(plan, 0) - plan.begin();
    for (size_t i = 0; i < std::min(plan.size(), items.size()); ++i) {
        items[i]->SetItemData(i == firstEmpty ? SkillItem::kAddButton : plan[i],
                              IsTalisman(config::ItemTmpl::Find(plan[i])));
    }
}

// Changes in the cache

void SkillPanel::OnSkillListUpdated(int32_t dwId) {
    if (dwId == Cache<RoleRegion>().ControllorId()) RefreshPanel(dwId);
}

void SkillPanel::OnSkillUpdated(int32_t dwId, int32_t skillId) {
    if (dwId == Cache<RoleRegion>().ControllorId()) RefreshSkillItem(skillId);
}

void SkillPanel::RefreshSkillItem(int32_t skillId) {
    if (SkillItem* button = FindSkill(skills, skillId)) button->SetSkillData(skillId, button == skills[0].Get());
    if (SkillItem* button = FindSkill(spSkills, skillId)) button->SetSkillData(skillId, false);
    if (operateSkill && operateSkill->skillId() == skillId) RefreshOpetateSkill(skillId);
}

void SkillPanel::OnSkillCDChanged(int32_t dwId, int32_t skillId, Vec2 cd) {
    if (dwId == Cache<RoleRegion>().ControllorId()) SetSkillCoolDown(skillId, cd);
}

void SkillPanel::SetSkillCoolDown(int32_t shortId, Vec2 cd) {
    const auto holds = [&](const SkillItem& button) { return ShortId(button.skillId()) == shortId; };
    SkillItem* button = FindLast(skills, holds);
    if (!button) button = FindLast(spSkills, holds);
    if (!button && operateSkill && holds(*operateSkill)) button = operateSkill.Get();
    if (button) button->SetCoolDown(cd);
}

void SkillPanel::OnItemsDataInited() {
    RefreshItem();  // the scheme may have arrived before the bag
}

void SkillPanel::OnItemChanged(int32_t icType, int32_t itemPos) {
    if (icType != Constants::EICT_Bag) return;
    const auto slot = Cache<ItemRegion>().GetItemGrid(icType, itemPos);
    if (!slot || slot->IsEmpty()) return CheckConfigItemCount();
    const config::ItemTmpl* tmpl = slot->tmpl();
    if (!IsElixir(tmpl) && !IsTalisman(tmpl)) return;
    SkillItem* button = FindLast(items, [&](const SkillItem& item) { return item.itemId() == tmpl->id; });
    if (!button) return;
    const int32_t left = Cache<ItemRegion>().GetTotalItemNumByTmplId(icType, tmpl->id);
    const float length = float(tmpl->cd) / 1000;
    if (left < button->count()) button->SetCoolDown({length == 0 ? 0 : 1 / length, Time::Real() + length});
    button->SetCount(left);
}

void SkillPanel::CheckConfigItemCount() {
    const auto plan = PlayerSetting::Instance().GetItemConfig();
    for (const int32_t id : plan | std::views::take(items.size())) {
        if (id != 0 && !Cache<ItemRegion>().FindItemByTmplId(Constants::EICT_Bag, id))
            PlayerSetting::Instance().ClearItemConfig(id);
    }
    RefreshItem();  // also updates the count after one of several stacks has been used up
}

// The buttons `operateSkill` and `operateButton`, the highlight and the cancel area

void SkillPanel::RefreshOpetateSkill(int32_t skillId) {
    if (operateSkill) operateSkill->SetSkillData(skillId, false);
}

void SkillPanel::HighlightSpellButton(int32_t skillId, bool bHilight) {
    if (bHilight) {
        highlightedSkill = ShortId(skillId);
    } else if (highlightedSkill == ShortId(skillId)) {
        highlightedSkill = 0;
    }
    ShowHighlight();
}

void SkillPanel::ShowHighlight() {
    for (const auto& button : spSkills) {
        const bool isLit = highlightedSkill != 0 && ShortId(button->skillId()) == highlightedSkill;
        button->SetGlow(isLit ? 1 : 0);
    }
}

void SkillPanel::ShowOperateButton(int32_t skillId) {
    if (operateButton) operateButton->SetActive(skillId != 0);
}

Vec2 SkillPanel::GetSkillOperateButtonPos(int32_t skillId) {
    if (spSkills.empty()) return Vec2(0);
    operateSkillId = ShortId(skillId);
    const SkillItem* button = operateSkillId == kMarkMapSkill ? FindSkill(spSkills, skillId) : nullptr;
    if (!button || !operateButton) return Vec2(0);
    return Vec2(button->GetNode()->LocalPosition()) + Vec2(0, operateButton->GetBox()->Height());
}

void SkillPanel::OnOperateButtonClick() {
    const GameScene* scene = GameScene::Current();
    auto* map = GameUI::Loaded<SceneMapView>();
    if (operateSkillId != kMarkMapSkill || !map || !scene || !scene->LookAtPoint) return;
    const Vec3 point = scene->LookAtPoint->GetNode()->LocalPosition();
    map->AddOrUpdateMarkPoint(point.x, point.y, point.z);
}

void SkillPanel::ShowCancelArea(const Vec3& wp) {
    if (!mCancelArea) return;
    mCancelArea->SetActive(true);
    mCancelArea->SetPosition(wp);
}

void SkillPanel::HideCancelArea() {
    if (mCancelArea) mCancelArea->SetActive(false);
}

}  // namespace tyrsk
