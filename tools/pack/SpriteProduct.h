#pragma once

#include "engine/assets/StoredSprite.h"
#include "pack/PackStep.h"

namespace pack {

/// Pixels per point of rasterised pictures, so that they stay sharp on high-density displays.
constexpr float kDefaultDensity = 2;

/// Returns the product for one picture. `closeUp` is the same picture with more pixels, or empty.
Product SpriteProduct(const SourceFile& file, int line, engine::Bitmap picture, engine::SpriteInfo info,
                      const engine::Bitmap& closeUp = {});

}  // namespace pack
