#pragma once

#include <cstdint>
#include <string>

#include "Zevrin.CoreModule/Events.h"
#include "gameBase/Prelude.h"

// Events that a lower layer raises for a higher one. An event that only one class raises may be declared in that
// class's header instead.

namespace config {
struct QuestTmpl;
}

namespace tyrsk {

struct tagSimRole;
namespace marry {
struct NET_SIS_propose_to_both;
}

// Entering and leaving

/// The player enters the game from the login scene: discard all data of the last session. After a lost connection this
/// is the only reset event, so every class that keeps data of a role must handle it.
struct NewEntry {};

/// The player logs out or changes the server: discard the data that the next server will send again.
struct LeavingServer {};

/// The map to which the server has sent the player cannot be loaded.
struct MapFailed {
    std::string reason;
};

struct RoleChosen {
    const tagSimRole& role;
    bool isNew;
};

// Changes that the server has reported

struct FamilyMemberDied {
    int32_t roleId;
};

/// A pet or a disciple has joined the family, and LotteryRoleView presents it.
struct FamilyMemberWelcomed {
    int32_t roleId;
};

struct PlayerDivorced {
    int32_t formerSpouseId;
    bool byPlayer;
};

/// The rating of the player's role changes. The record still has the old one.
struct ScoreChanged {
    int32_t from;
    int32_t to;
};

/// One of these has changed: the player's team, guild or position in the guild; the guild's ally or enemies; the guild
/// that holds the castle.
struct AllegianceChanged {};

/// The way in which a flying treasure fights has changed.
struct TreasureSettingsChanged {};

/// The role is in the player's team, so its unit must get the team's id.
struct TeammateListed {
    int32_t roleId;
};

/// The player has accepted a quest that starts automatically.
struct AutoQuestAccepted {
    const config::QuestTmpl& quest;
};

struct HomeLayoutChosen {
    int32_t mapResource;
};

struct ProposalReceived {
    const marry::NET_SIS_propose_to_both& proposal;
};

// Messages to the player

/// A toast.
struct TipNotice {
    std::string text;
};

/// A line of the message log. With `collapse`, a repeat of the newest line only increases its count.
struct RecordNotice {
    std::string text;
    bool collapse;
};

/// A red dot must appear or disappear.
struct RedpointChanged {
    std::string key;
    bool isOpen;
};

/// A chat line that the client itself writes. `channel` is an ESCC_ code.
struct ChatNotice {
    std::string text;
    uint8_t channel;
};

struct WhisperWanted {
    int32_t roleId;
};

// Settings that take effect at once

struct ViewSettingChanged {
    enum class Which { Fov, FreeCamera, HideOtherPlayer, SimpleAvatar, ShadowLevel } which;
};

struct AutoRecycleChanged {};

/// The reply with the saved settings has been applied, so every page that shows a setting must redraw.
struct SavedSettingsArrived {};

struct MusicVolumeChanged {};

}  // namespace tyrsk
