#pragma once

#include <cstdint>

namespace config {

struct QuestTmpl;
struct SkillTmpl;

namespace ConfigDataTools {

/// The skill of that id, else of the id rounded down to ten levels, else, below level 10, the skill at level 1; or
/// null.
const SkillTmpl* FindSkill(int32_t key);

/// The NPC to hand the quest in to and the posthouse near it. They are the same for every profession.
int32_t GetQuestCompleteNpc(const QuestTmpl& qt, int32_t prof);
int32_t GetQuestCompletePosthouse(const QuestTmpl& qt, int32_t prof);

}  // namespace ConfigDataTools
}  // namespace config
