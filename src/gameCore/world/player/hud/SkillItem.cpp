#include "gameCore/world/player/hud/SkillItem.h"

#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Declare.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "gameBase/UIKit/Countdown.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameCore/world/player/hud/SkillJoyStick.h"

namespace tyrsk {

COMPONENT(SkillItem, Control) {
    FIELD(coolDownShow, textCount, mIconImage, iconAdd, cancelArearadius, fixedBindingSkillDataId);
    OPTIONAL(mJoyStick, coolDownText, glow);
}

void SkillItem::OnCreate() {
    if (coolDownText) coolDownText->format = Countdown::TimeFormat::S;
}

void SkillItem::OnDisable() {
    Control::OnDisable();
    CheckingLongPressST = CheckingLongPressStatus::none;
    held = false;
    AbandonAim();
}

int32_t SkillItem::skillId() const {
    return skillData ? skillData->tagSkillMsgInfo.dwID : 0;
}

void SkillItem::Clear() {
    skillData = nullptr;
    skillTmpl = nullptr;
    skillShow = nullptr;
    itemTmplId = 0;
    isAutoFightSkill = false;
    iconAdd->SetActive(false);
    mIconImage->SetIconId(IconImage::kNoIcon);
    SetCount(0);
}

void SkillItem::SetSkillData(int32_t id, bool isBaseNormalAttackSkill) {
    Clear();
    itemType = Kind::Skill;
    cd = Vec2(0);
    skillData = Cache<SkillRegion>().GetRoleSkill(id);
    if (skillData) {
        skillTmpl = config::SkillTmpl::Find(skillId());
        if (!skillTmpl) Logger::Warn("can't find skill[{0}]", skillId());
    }
    SetActive(skillTmpl != nullptr);
    if (!skillTmpl) return;

    const int32_t shortId = ShortId(skillId());
    skillShow = config::SkillShow::Find(shortId);
    SetCoolDown(Cache<SkillRegion>().GetRoleSkillCoolDown(shortId));
    mIconImage->SetIcon("skill", skillTmpl->icon);
    isAutoFightSkill = isBaseNormalAttackSkill && HasUseType(Constants::kSkillUseTyeActive) &&
                       skillTmpl->targetRule == Constants::kTargetLimitEnemy &&
                       skillTmpl->skillTarget == Constants::kSkillSelectTargetTypeNormal;
}

void SkillItem::SetItemData(int32_t id, bool bItemAsSkill) {
    if (id != itemTmplId) cd = Vec2(0);
    Clear();
    itemType = Kind::Item;
    const config::ItemTmpl* tmpl = config::ItemTmpl::Find(id);
    const bool inBag = tmpl && Cache<ItemRegion>().FindItemByTmplId(Constants::EICT_Bag, id);
    iconAdd->SetActive(id == kAddButton);
    SetActive(inBag || id == kAddButton);
    if (!inBag) return;

    itemTmplId = id;
    mIconImage->SetIcon("item", tmpl->icon);
    SetCount(Cache<ItemRegion>().GetTotalItemNumByTmplId(Constants::EICT_Bag, id));
    if (!bItemAsSkill) return;
    itemType = Kind::Talisman;
    skillTmpl = config::SkillTmpl::Find(tmpl->special_function_value_1);
    skillShow = config::SkillShow::Find(ShortId(tmpl->special_function_value_1));
}

void SkillItem::SetCoolDown(Vec2 newCd) {
    cd = newCd;
    if (cd.x != 0) SetCoolText(1 / cd.x);
}

void SkillItem::SetCoolText(float cdTime) {
    if (coolDownText) coolDownText->SetLastTime(cdTime);
}

void SkillItem::SetCount(int32_t count) {
    itemCount = count;
    textCount->SetText(count > 0 ? std::to_string(count) : "");
}

void SkillItem::SetGlow(int st) {
    if (glow) glow->SetState(st);
}

void SkillItem::OnUpdated() {
    const float remaining = cd.y - Time::Real();
    isCoolDown = remaining <= 0;
    coolDownShow->SetActive(!isCoolDown);
    if (!isCoolDown) coolDownShow->SetFillAmount(remaining * cd.x);
    UpdatePress();
}

}  // namespace tyrsk
