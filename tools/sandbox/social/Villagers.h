#pragma once

#include "sandbox/world/Role.h"

// The roles that nobody plays. They answer as an obliging player would.

namespace sandbox {

/// The villagers by name, in the order of Villagers().
enum class Villager { Liu, Shi, Bai, Gu, Ye, Lu, Hua, Mo, Shen, Li, Wen, Qian, Tie };

/// So many, from the first on, walk about the village. The others stand on no map.
constexpr size_t kStrollingVillagers = 7;
/// How long a villager thinks before it answers.
constexpr float kVillagerDelay = 1;

const std::vector<Role*>& Villagers();
Role& TheVillager(Villager which);

/// Any leading role without an account, also one that another area has made.
bool IsVillager(Role& role);
/// The leading role of that id; null for a disciple's or an unknown one.
Role* FindLeader(int32_t id);

void AnswerWhisper(Role& villager, Role& speaker);

/// A player's leading role has got a connection, or has lost it.
struct PresenceChanged {
    Role& role;
    bool online;
};

}  // namespace sandbox
