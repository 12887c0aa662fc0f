#pragma once

#include <cstdint>
#include <string>
#include <vector>

// What several of the guild's windows word alike. A record that the tables lack gives an empty text.

namespace tyrsk {

class PooledNameLabel;
struct GuildInfo;

/// Every level's text, so that an option's index is its level.
std::vector<std::string> LevelOptions();
std::string JoinConditionsText(const GuildInfo& guild);
/// The leader of a system guild is an NPC, and its id that of a MonsterTmpl.
void ShowRoleOrNpcName(PooledNameLabel& label, int32_t id, bool isNpc);

}  // namespace tyrsk
