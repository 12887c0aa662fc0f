#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/PictureSource.h"

/// The stored form of a sprite's pixels: runs that repeat the pixel before, copy the row above, or are spelt out. Flat
/// art unpacks from it many times faster than from a PNG, which lets a window do so in the frame that first shows it.
namespace engine::PackedPicture {

std::vector<uint8_t> Pack(const Bitmap& picture);
/// Reads only the size now, and throws when that is damaged.
PictureSource Open(std::vector<uint8_t> bytes);

}  // namespace engine::PackedPicture
