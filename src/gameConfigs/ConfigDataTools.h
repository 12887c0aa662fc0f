#pragma once

#include <cstdint>

namespace config {

struct QuestTmpl;
struct SkillTmpl;

namespace ConfigDataTools {

/// Returns the skill with this id. If there is none, tries the id rounded down to a multiple of ten, and for levels
/// below 10 also level 1. Returns null when none of them exists.
const SkillTmpl* FindSkill(int32_t key);

/// Return the NPC that completes the quest, and the posthouse near that NPC. They do not depend on `prof`.
int32_t GetQuestCompleteNpc(const QuestTmpl& qt, int32_t prof);
int32_t GetQuestCompletePosthouse(const QuestTmpl& qt, int32_t prof);

}  // namespace ConfigDataTools
}  // namespace config
