/*
 * Draws the details of one role's skill and sends the player's choices about it to the server.
 * SetData stores the role and skill, and enabling the component draws them. Later notifications go
 * through RefreshInfo, which replaces the stored skill with the cached one before it redraws or
 * hides. RefreshView fills the panel and leaves the bonuses and the rate of progress to
 * RefreshGain. The items for additional skills hold no role themselves, so they ask the enclosing
 * view whether a skill is learnt and pass it the index to learn.
 */
#include "gameCore/character/methods/RoleInfoSkillDetailView.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Numeric.h"
#include "engine/scene/Declare.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameBase/UIKit/CustomGridView.h"
#include "gameBase/UIKit/IconImage.h"
#include "gameBase/UIKit/ScrollItemsViewItem.h"
#include "gameBase/net/NetManager.h"
#include "gameConfigs/tables/BuildingInfo.h"
#include "gameConfigs/tables/RoleLevelUp.h"
#include "gameConfigs/tables/RoleTalent.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/character/methods/Methods.h"
#include "gameCore/data/BuildUtil.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/RoleRecord.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameCore/ui/tips/PointerTips.h"
#include "gameProtocal/tyrsk/SkillList.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"
#include "gameProtocal/tyrsk/skill/Skill.h"

namespace tyrsk {
namespace {

// The values of `byState`. If a role has skills in both states, the constants below divide the progress between them,
// in percent.
constexpr uint8_t kMainlyCultivated = 1, kAlsoCultivated = 2;
// kMainShare and kLesserShare must add up to kWholeShare, or the two states together would show
// more or less than the full rate.
constexpr int32_t kMainShare = 70, kLesserShare = 30, kWholeShare = 100;

// In a talent's `skillSpeedId`, this matches a skill of any attribute type.
constexpr int32_t kEverySkillKind = -1;

// Adds up the activated talents that apply to the skill's attribute type. Table values are in
// ten-thousandths: 500 gives 0.05, shown as 5 %.
float TalentBonus(const BaseRoleSync& role, const config::SkillTmpl& skill) {
    float bonus = 0;
    for (const dulm::TalentSync& talent : role.sTalent) {
        const auto* tmpl = talent.isActivate ? config::RoleTalent::Find(talent.id) : nullptr;
        if (!tmpl) continue;
        for (const int32_t kind : tmpl->skillSpeedId) {
            if (kind == kEverySkillKind || kind == skill.skillAttributeType)
                bonus += float(tmpl->skillSpeedValue) * 0.0001f;
        }
    }
    return bonus;
}

// Counts only the roots that the skill asks for, so a skill without such roots gets no bonus.
// `nRootAttr` and `nRootValue` are parallel: index i must refer to the same root in both. A
// matching root of value 30 adds 0.3.
float RootBonus(const BaseRoleSync& role, const config::SkillTmpl& skill) {
    float bonus = 0;
    for (size_t i = 0; i < role.nRootAttr.size(); ++i) {
        if (role.nRootValue[i] > 0 && std::ranges::count(skill.needSpiritRoot, role.nRootAttr[i]) > 0) {
            bonus += float(role.nRootValue[i]) * 0.01f;
        }
    }
    return bonus;
}

// Gives a bonus only while the role works in a building of type CangJingGe. No building, another
// type or a missing row all give 0.
float BuildingBonus(const BaseRoleSync& role) {
    const auto building = DataPool::Instance().GetBuildByRoleWorked(role.dwId, role.nWorkState);
    if (!building || !BuildUtil::IsBuildType(building->typeId, BuildTypeEnum::CangJingGe)) return 0;
    const auto* info = config::BuildingInfo::Find(building->typeId);
    return info ? float(info->skillSpeedExe) * 0.0001f : 0;
}

}  // namespace

/// One additional skill of a method.
class RoleChildSkillItem : public ScrollItemsViewItem {
    DECLARED(RoleChildSkillItem);

    void OnItemSourceChanged() override {
        const auto* tmpl = config::SkillTmpl::Find(*Item<int32_t>());
        textName->SetText(tmpl ? tmpl->skillName : "");
        // The tip takes its title from the label, so the label's text must be set first.
        GetNode()->Require<PressShowTipTool>()->SetTipContent(textName->Text(), tmpl ? tmpl->desc : "");
        const bool learnt = Enclosing<RoleInfoSkillDetailView>()->HasSkill(*Item<int32_t>());
        // Disabling the button keeps the player from requesting a skill that the role already has.
        learnButton->SetInteractable(!learnt);
        textLearn->SetText(learnt ? "已学会" : "学习");
    }
    void OnLearnClicked() { Enclosing<RoleInfoSkillDetailView>()->OnClickBtnLearnChildSkill(ItemIndex()); }

    Ref<Label> textName, textLearn;
    Ref<Control> learnButton;
};

COMPONENT(RoleChildSkillItem, ScrollItemsViewItem) {
    FIELD(textName, textLearn, learnButton);
    HANDLER(OnLearnClicked);
}

COMPONENT(RoleInfoSkillDetailView, Component) {
    FIELD(icon, skillProcess, skillName, skillProcessCount, skillProcessAdd, skillDesc);
    FIELD(talentAddition, comprehensionAddition, rootAddition, buildingAddition);
    FIELD(cultivationDropDwon, removeBtn, childSkillView);
    HANDLER(Hide, OnDropValueChanged, OnRemoveClicked);
}

void RoleInfoSkillDetailView::OnCreate() {
    ListenOnlyWhileShown();
    Cache<SkillRegion>().AddSkillListener(this);
}

void RoleInfoSkillDetailView::SetData(std::shared_ptr<BaseRoleSync> role, SkillRegion::SkillPtr skill) {
    roleInfo = std::move(role);
    skillInfo = std::move(skill);
}

// Doubles as the guard for the other methods: a result that isn't null also proves that `roleInfo`
// and `skillInfo` are set.
const config::SkillTmpl* RoleInfoSkillDetailView::Tmpl() const {
    return roleInfo && skillInfo ? config::SkillTmpl::Find(skillInfo->tagSkillMsgInfo.dwID) : nullptr;
}

bool RoleInfoSkillDetailView::HasSkill(int32_t id) const {
    return Cache<SkillRegion>().GetRoleSkill(id, roleInfo->dwId) != nullptr;
}

// Notifications can arrive before SetData or after the skill is gone, hence the guard. Once a
// lookup fails, `skillInfo` stays null, and further notifications stop at the guard until SetData
// supplies another skill.
void RoleInfoSkillDetailView::RefreshInfo() {
    if (!Tmpl()) return;
    skillInfo = Cache<SkillRegion>().GetRoleSkill(skillInfo->tagSkillMsgInfo.dwID, roleInfo->dwId);
    skillInfo ? RefreshView() : Hide();
}

void RoleInfoSkillDetailView::RefreshView() {
    const config::SkillTmpl* tmpl = Tmpl();
    if (!tmpl) return;
    const tagSkillMsgInfo& skill = skillInfo->tagSkillMsgInfo;
    const bool cultivated = skill.byState != 0;

    icon->SetIconId(tmpl->icon);
    icon->SetCorner(tmpl->immortalType);
    skillProcess->SetActive(cultivated);
    // The slider takes a fraction, so 24 percent becomes 0.24.
    skillProcess->SetValueSilently(float(ProficiencyPercent(skill, *tmpl)) / 100);
    skillName->SetText(Format("{0}({1}{2})", tmpl->skillName, cultivated ? "修炼中" : "", LayerText(skill, *tmpl)));
    skillProcessCount->SetText(Format("{0}/{1}", skill.nProficiency, tmpl->proficiency));
    childSkillView->SetItems(tmpl->skillAddition);
    RefreshGain(*tmpl);

    // The dropdown's option index is the `byState` value itself, so the options must keep that
    // order. Setting it silently matters, because OnDropValueChanged would send a request and call
    // this method again.
    cultivationDropDwon->SetValueSilently(skill.byState);
    // A skill that is still being comprehended has no choice of state.
    cultivationDropDwon->SetActive(skillInfo->skillState > tagSkillMsgInfoExtend::kComprehending);
    skillDesc->SetText(Format("技能CD:{0}秒\n技能类型:{1}\n技能消耗MP:{2}\n技能描述:{3}", tmpl->cd / 1000,
                              tmpl->PilotTime > 0 ? "持续施法" : "普通施法", tmpl->MP, tmpl->desc));
    removeBtn->SetActive(CanBeForgotten(tmpl->id));
}

void RoleInfoSkillDetailView::RefreshGain(const config::SkillTmpl& tmpl) {
    const auto show = [](const Ref<Label>& label, float bonus) {
        label->SetText(Format("{0} %", RoundToInt(bonus * 100)));
        return bonus;
    };
    const float talent = show(talentAddition, TalentBonus(*roleInfo, tmpl));
    const float comprehension =
        show(comprehensionAddition, float(AttValue(*roleInfo, ActorAttrType::Comprehension)) * 0.01f);
    const float root = show(rootAddition, RootBonus(*roleInfo, tmpl));
    const float building = show(buildingAddition, BuildingBonus(*roleInfo));

    const uint8_t state = skillInfo->tagSkillMsgInfo.byState;
    int32_t share = kWholeShare, sharers = 1;
    // Skills in the same state split their share equally. The minimum of 1 prevents a division by
    // zero if the cached list lacks this skill.
    if (state == kMainlyCultivated || state == kAlsoCultivated) sharers = std::max(GetSkillNum(state), 1);
    // The division by state applies only if the other state is in use too. Otherwise this state
    // keeps the whole 100 percent. A skill in neither state shows the undivided gain.
    if (state == kMainlyCultivated && GetSkillNum(kAlsoCultivated) > 0) share = kMainShare;
    if (state == kAlsoCultivated && GetSkillNum(kMainlyCultivated) > 0) share = kLesserShare;

    const auto* level = config::RoleLevelUp::Find(roleInfo->nLevel);
    // The 1 is the base rate, so a role without bonuses still gains the level's full
    // `skillAddExe`. A level without a row gives 0.
    const float whole = (talent + 1 + comprehension + root + building) * float(level ? level->skillAddExe : 0);
    skillProcessAdd->SetText(Format("+ {0}", RoundToInt(whole * float(share) * 0.01f / float(sharers))));
}

// Includes the shown skill itself if it has this state. A role without a cached list counts as 0.
int32_t RoleInfoSkillDetailView::GetSkillNum(uint8_t state) const {
    const SkillRegion::SkillList* skills = Cache<SkillRegion>().GetRoleSkillList(roleInfo->dwId);
    const auto stateOf = [](const SkillRegion::SkillPtr& skill) { return skill->tagSkillMsgInfo.byState; };
    return skills ? int32_t(std::ranges::count(*skills, state, stateOf)) : 0;
}

void RoleInfoSkillDetailView::OnDropValueChanged(int32_t value) {
    if (Tmpl())
        NetManager::Send(skill::C2S_SkillChangeState{
            .dwRoleId = roleInfo->dwId, .dwSkillId = Tmpl()->id, .byState = uint8_t(value)});
    RefreshView();  // shows the old choice until the server accepts the new one
}

void RoleInfoSkillDetailView::OnRemoveClicked() {
    // The dialog asks first. The view hides later, when a notification shows that the skill is
    // gone.
    if (skillInfo) AskToForget(skillInfo->tagSkillMsgInfo, this);
}

void RoleInfoSkillDetailView::OnClickBtnLearnChildSkill(int32_t index) {
    const config::SkillTmpl* tmpl = Tmpl();
    // The index comes from an item of the list, so it is checked against the current row before
    // use.
    if (!tmpl || index < 0 || index >= std::ssize(tmpl->skillAddition)) return;
    NetManager::Send(NET_SIC_learn_skill{.dwSkillID = tmpl->skillAddition[index], .dwLearnHeroId = roleInfo->dwId});
}

}  // namespace tyrsk
