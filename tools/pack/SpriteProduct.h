#pragma once

#include "engine/assets/StoredSprite.h"
#include "pack/PackStep.h"

namespace pack {

/// The usual number of pixels per point in rasterised pictures. It keeps them sharp on high-density displays.
constexpr float kDefaultDensity = 2;

/// Returns the product for one picture. `closeUp` is the same picture with more pixels, or empty.
Product SpriteProduct(const SourceFile& file, int line, engine::Bitmap picture, engine::SpriteInfo info,
                      const engine::Bitmap& closeUp = {});

}  // namespace pack
