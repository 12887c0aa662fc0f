#include "gameConfigs/ConfigDataTools.h"

#include "gameConfigs/tables/QuestTmpl.h"
#include "gameConfigs/tables/SkillTmpl.h"

namespace config::ConfigDataTools {

const SkillTmpl* FindSkill(int32_t key) {
    constexpr int32_t kLevelsPerStage = 10;
    constexpr int32_t kLevelsPerSkill = 100;

    if (const SkillTmpl* exact = SkillTmpl::Find(key)) return exact;
    const int32_t stage = key / kLevelsPerStage * kLevelsPerStage;
    if (const SkillTmpl* rounded = SkillTmpl::Find(stage)) return rounded;
    return stage % kLevelsPerSkill == 0 ? SkillTmpl::Find(stage + 1) : nullptr;
}

int32_t GetQuestCompleteNpc(const QuestTmpl& qt, int32_t /*prof*/) {
    return qt.CompleteNpcId;
}

int32_t GetQuestCompletePosthouse(const QuestTmpl& qt, int32_t /*prof*/) {
    return qt.sceneMoveId2;
}

}  // namespace config::ConfigDataTools
