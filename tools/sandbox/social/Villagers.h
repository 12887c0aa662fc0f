#pragma once

#include "sandbox/world/Role.h"

// The villagers: roles that the sandbox plays. They accept the players' invitations, proposals and so on.

namespace sandbox {

/// The villagers in the order of Villagers().
enum class Villager { Liu, Shi, Bai, Gu, Ye, Lu, Hua, Mo, Shen, Li, Wen, Qian, Tie };

/// How many of the villagers walk around in the village, counted from the first one. The others are on no map.
constexpr size_t kStrollingVillagers = 7;
/// The seconds after which a villager answers.
constexpr float kVillagerDelay = 1;

const std::vector<Role*>& Villagers();
Role& TheVillager(Villager which);

/// Returns whether the role is the leader of a family that no player has founded. Also true for leaders that are not in
/// Villagers(), such as the keepers of the stalls.
bool IsVillager(Role& role);
/// Returns the leader with this id. Returns null for disciples and unknown ids.
Role* FindLeader(int32_t id);

void AnswerWhisper(Role& villager, Role& speaker);

/// Raised when a player's leader has come online or gone offline.
struct PresenceChanged {
    Role& role;
    bool online;
};

}  // namespace sandbox
