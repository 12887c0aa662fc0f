#pragma once

#include "engine/assets/StoredSprite.h"
#include "pack/PackStep.h"

namespace pack {

/// Pixels to the point of everything that is rasterised, so that it stays sharp on dense displays.
constexpr float kDefaultDensity = 2;

/// The product for one picture, and for the same with more pixels if `closeUp` has any.
Product SpriteProduct(const SourceFile& file, int line, engine::Bitmap picture, engine::SpriteInfo info,
                      const engine::Bitmap& closeUp = {});

}  // namespace pack
