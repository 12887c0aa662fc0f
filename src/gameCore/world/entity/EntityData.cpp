#include "gameCore/world/entity/EntityData.h"

#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/data/regions/RoleRegion.h"

namespace tyrsk {

bool EntityData::IsSkillBody() const {
    return IsMonster() && monsterTmpl && monsterTmpl->type2 == Constants::kMonsterType2SkillBody;
}

bool EntityData::IsBodiless() const {
    return IsSkillBody() || (IsMonster() && monsterTmpl && monsterTmpl->type3 == Constants::kMonsterType2Thunder);
}

bool EntityData::IsNpc() const {
    return monsterTmpl && monsterTmpl->type == Constants::kMonsterType1Npc;
}

bool EntityData::IsInteractiveElements() const {
    return monsterTmpl && monsterTmpl->type == Constants::kMonsterType1InteractiveElements;
}

bool EntityData::IsChief() const {
    return uid == Cache<RoleRegion>().playerRoleId();
}

int32_t EntityData::GuildId() const {
    return IsPlayerActor() ? Cache<RoleRegion>().playerGuildId() : guildId;
}

}  // namespace tyrsk
