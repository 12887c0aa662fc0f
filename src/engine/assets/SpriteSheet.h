#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/render/Sprite.h"

namespace engine {

/// The stored form of a sprite (a sheet with one picture) and of an atlas.
struct SpriteSheet {
    static constexpr const char* kSpriteKind = "sprite";
    static constexpr const char* kAtlasKind = "atlas";

    Bitmap picture;
    std::vector<SpriteInfo> sprites;
    PageGroup group = PageGroup::Interface;

    /// Throws when the bytes are damaged.
    static SpriteSheet FromBytes(std::span<const uint8_t> bytes);
    std::vector<uint8_t> ToBytes() const;
};

}  // namespace engine
