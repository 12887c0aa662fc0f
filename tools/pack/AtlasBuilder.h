#pragma once

#include <string_view>
#include <vector>

#include "engine/assets/SpriteSheet.h"
#include "pack/PackStep.h"

namespace pack {

/// Pixels to the point of everything that is rasterised, so that it stays sharp on dense displays.
constexpr float kDefaultDensity = 2;

/// The product for one picture.
Product SpriteProduct(const SourceFile& file, int line, engine::Bitmap picture, engine::SpriteInfo info);

/// Lays single sprites out on one sheet, in the page group of the first. Throws ArgumentError when they do not fit.
engine::SpriteSheet BuildAtlas(const std::vector<engine::SpriteSheet>& sprites);

}  // namespace pack
