#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Texts for several guild windows. A text is empty when the tables do not have the record.

namespace tyrsk {

class PooledNameLabel;
struct GuildInfo;

/// The text of each level. An option's index is its level.
std::vector<std::string> LevelOptions();
std::string JoinConditionsText(const GuildInfo& guild);
/// The leader of a system guild is an NPC, whose id is a MonsterTmpl id.
void ShowRoleOrNpcName(PooledNameLabel& label, int32_t id, bool isNpc);

}  // namespace tyrsk
