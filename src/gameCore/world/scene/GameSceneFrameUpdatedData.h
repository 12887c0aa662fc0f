#pragma once

#include <cstdint>
#include <unordered_set>

namespace tyrsk {

/// What has changed since the last frame. Every unit applies it in its update, so that a change costs no walk of its
/// own over the units.
struct GameSceneFrameUpdatedData {
    void Clear() {
        updatedActorName.clear();
        updatedGuildName.clear();
        allegianceChanged = showSimpleAvatarChanged = false;
    }

    /// The ids of the units and of the guilds whose names have arrived.
    std::unordered_set<int32_t> updatedActorName;
    std::unordered_set<int32_t> updatedGuildName;
    /// Of the player.
    bool allegianceChanged = false;
    bool showSimpleAvatarChanged = false;
};

}  // namespace tyrsk
