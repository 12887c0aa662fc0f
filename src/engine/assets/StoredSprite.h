#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/render/Sprite.h"

namespace engine {

/// A sprite as stored in an archive. An atlas is stored as the bytes of its sprites, one after another.
struct StoredSprite {
    static constexpr const char* kSpriteKind = "sprite";
    static constexpr const char* kAtlasKind = "atlas";

    SpriteInfo info;
    PageGroup group = PageGroup::Interface;
    std::vector<uint8_t> picture;  ///< a PackedPicture
    std::vector<uint8_t> closeUp;  ///< another PackedPicture, or empty

    /// Throws when the bytes are damaged.
    static std::vector<StoredSprite> FromBytes(std::span<const uint8_t> bytes);
    std::vector<uint8_t> ToBytes() const;
};

}  // namespace engine
