#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/PictureSource.h"

/// The stored form of a sprite's pixels. It consists of runs that repeat the previous pixel, copy the row above, or
/// list their pixels. Flat art unpacks many times faster from this than from a PNG file, so a window can do it in the
/// frame in which it first appears.
namespace engine::PackedPicture {

std::vector<uint8_t> Pack(const Bitmap& picture);
/// Reads the size at once, and the pixels only when they are needed. Throws when the size is invalid.
PictureSource Open(std::vector<uint8_t> bytes);

}  // namespace engine::PackedPicture
