/*
 * Sorts items and skills for the skill bar. Items are told apart by fields of their template, and
 * a null template matches neither kind. Skills come from the role's cached list and are matched
 * with their display rows.
 */
#include "gameCore/world/player/hud/BarContents.h"

#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/SkillShow.h"
#include "gameCore/data/SkillIds.h"
#include "gameCore/data/regions/SkillRegion.h"
#include "gameCore/data/tagSkillMsgInfoExtend.h"

namespace tyrsk {

bool IsElixir(const config::ItemTmpl* tmpl) {
    constexpr int32_t kElixirType = 3;
    return tmpl && tmpl->type == kElixirType;
}

bool IsTalisman(const config::ItemTmpl* tmpl) {
    return tmpl && tmpl->special_function == Constants::ITEM_FUNC_LingFu;
}

std::vector<int32_t> BarSkillsOf(int32_t roleId, int32_t skillLabel) {
    std::vector<int32_t> ids;
    const SkillRegion::SkillList* list = Cache<SkillRegion>().GetRoleSkillList(roleId);
    if (!list) return ids;
    for (const auto& skill : *list) {
        if (skill->skillState != tagSkillMsgInfoExtend::kHeld) continue;
        // The display table is keyed by the short id, so the full skill id has to be converted
        // first. Skills without a row are left out.
        const auto* show = config::SkillShow::Find(ShortId(skill->tagSkillMsgInfo.dwID));
        if (show && show->UseType != Constants::kSkillUseTyePassive && show->skillLabel == skillLabel) {
            ids.push_back(show->id);
        }
    }
    return ids;
}

}  // namespace tyrsk
