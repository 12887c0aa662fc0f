#pragma once

#include <cstdint>
#include <string>

#include "Zevrin.CoreModule/Events.h"
#include "gameBase/Prelude.h"

// What a lower floor tells a higher one. An event that only one class raises may stand in that class's header instead.

namespace config {
struct QuestTmpl;
}

namespace tyrsk {

struct tagSimRole;
namespace marry {
struct NET_SIS_propose_to_both;
}

// Entering and leaving

/// The player sets out from the login scene: forget all of the last visit. After a lost connection this is the only
/// reset, so whatever belongs to a role must hear it.
struct NewEntry {};

/// A logout or a change of server: forget what the next server will send again.
struct LeavingServer {};

/// The map that the server has ordered cannot be loaded.
struct MapFailed {
    std::string reason;
};

/// The player has chosen the role to play.
struct RoleChosen {
    const tagSimRole& role;
    bool isNew;
};

// What the server has said

struct FamilyMemberDied {
    int32_t roleId;
};

/// A pet or a disciple has joined in a way that deserves a welcome.
struct FamilyMemberWelcomed {
    int32_t roleId;
};

/// The player has joined or left a team or a guild, or has another position in it; or the guild has another ally or
/// enemy.
struct AllegianceChanged {};

/// A flying treasure's way of fighting has changed.
struct TreasureSettingsChanged {};

/// A role has taken a slot of the player's team.
struct TeammateListed {
    int32_t roleId;
};

/// The player has accepted a quest that runs by itself.
struct AutoQuestAccepted {
    const config::QuestTmpl& quest;
};

struct HomeLayoutChosen {
    int32_t mapResource;
};

struct ProposalReceived {
    const marry::NET_SIS_propose_to_both& proposal;
};

// The chat

/// A line of the client's own, for one of the ESCC_ channels.
struct ChatNotice {
    std::string text;
    uint8_t channel;
};

/// The player wants to write to that role in private.
struct WhisperWanted {
    int32_t roleId;
};

// Settings that take effect at once

struct ViewSettingChanged {
    enum class Which { Fov, FreeCamera, HideOtherPlayer, SimpleAvatar, ShadowLevel } which;
};

struct AutoRecycleChanged {};

/// The saved settings have replaced the defaults, so every page that shows a setting must redraw.
struct SavedSettingsArrived {};

}  // namespace tyrsk
