#pragma once

#include <cstdint>
#include <unordered_set>

namespace tyrsk {

/// What has changed since the last frame. The units apply the changes in their next update, so that a change needs no
/// extra loop over all units.
struct GameSceneFrameUpdatedData {
    void Clear() {
        updatedActorName.clear();
        updatedGuildName.clear();
        allegianceChanged = showSimpleAvatarChanged = false;
    }

    /// The ids of the units and of the guilds whose names have arrived or changed.
    std::unordered_set<int32_t> updatedActorName;
    std::unordered_set<int32_t> updatedGuildName;
    /// Set by the event AllegianceChanged, for example when the player changes the team or the guild.
    bool allegianceChanged = false;
    bool showSimpleAvatarChanged = false;
};

}  // namespace tyrsk
