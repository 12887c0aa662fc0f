#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Texts for several guild windows. They leave out each name that the tables do not have.

namespace tyrsk {

class PooledNameLabel;
struct GuildInfo;

/// Returns the names of the role levels, as options for a drop-down list. An option's index is its level.
std::vector<std::string> LevelOptions();
std::string JoinConditionsText(const GuildInfo& guild);
/// Shows the name of a role, or of an NPC, whose `id` is a MonsterTmpl id. The leader of a system guild is an NPC.
void ShowRoleOrNpcName(PooledNameLabel& label, int32_t id, bool isNpc);

}  // namespace tyrsk
