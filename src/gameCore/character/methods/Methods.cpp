/*
 * Looks up and formats facts about skills for the method windows, and runs the dialog that forgets
 * one. LayerText builds on ProficiencyPercent, so both give the same percentage for a skill.
 * AskToForget sends its requests once the player confirms, and leaves the cached skills as they
 * are.
 */
#include "gameCore/character/methods/Methods.h"

#include <algorithm>

#include "gameBase/net/NetManager.h"
#include "gameBase/tools/StringTools.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameConfigs/tables/SkillTmpl.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/skill/Skill.h"

namespace tyrsk {

bool IsOnShelf(const config::SkillShow& skill, LibrarySpaceEnum shelf) {
    return shelf == LibrarySpaceEnum::All || skill.skillSpaceType == int32_t(shelf);
}

bool HasRoot(const BaseRoleSync& role, int32_t element) {
    return std::ranges::count(role.nRootAttr, element) > 0;
}

bool CanBeForgotten(int32_t skillId) {
    // SkillShow is looked up by the short id, not the full one. A skill without a row there can't
    // be forgotten.
    const auto* show = config::SkillShow::Find(ShortId(skillId));
    return show && show->isForget == 1;
}

int64_t ProficiencyPercent(const tagSkillMsgInfo& skill, const config::SkillTmpl& tmpl) {
    // Widening before the multiplication prevents a 32-bit overflow. The division drops the
    // fraction: 37 of 150 gives 24. A requirement of 0 gives 0 instead of a division by zero.
    return tmpl.proficiency != 0 ? int64_t(skill.nProficiency) * 100 / tmpl.proficiency : 0;
}

std::string LayerText(const tagSkillMsgInfo& skill, const config::SkillTmpl& tmpl) {
    std::string layer;
    StringTools::AppendNumChinese(layer, uint8_t(LayerOf(skill.dwID)));
    return Format("{0}层 {1}%", layer, ProficiencyPercent(skill, tmpl));
}

void AskToForget(const tagSkillMsgInfo& skill, const Tracked* owner) {
    const auto* tmpl = config::SkillTmpl::Find(skill.dwID);
    if (!tmpl) return;
    const bool isMain = tmpl->immortalType == kMainMethod;
    const auto question = StringConfig::GetFormatValue(isMain ? "E_LearnSKill_86" : "E_LearnSKill_85", tmpl->skillName);
    // The callback runs later, so it copies the role's id instead of keeping the reference to
    // `skill`.
    AskToConfirm(question, owner, [tmpl, isMain, roleId = skill.dwHeroId] {
        // Use the skill's current layer, which may have changed while the dialog was open.
        const auto forget = [roleId](int32_t skillId) {
            if (const auto held = Cache<SkillRegion>().GetRoleSkill(skillId, roleId)) {
                NetManager::Send(
                    skill::NET_SIC_forget_skill{.dwSkillID = held->tagSkillMsgInfo.dwID, .dwRoleID = roleId});
            }
        };
        forget(tmpl->id);
        // Additional skills that the role doesn't hold fail the lookup in `forget` and send
        // nothing.
        if (isMain) std::ranges::for_each(tmpl->skillAddition, forget);
    });
}

}  // namespace tyrsk
