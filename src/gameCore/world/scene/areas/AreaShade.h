#pragma once

#include <array>
#include <functional>
#include <span>

#include "engine/render/Color32.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

struct AreaCircle {
    Vec2 centre{};
    float radius = 0;
};

/// The most circles that an overlay shows.
inline constexpr size_t kMaxAreaCircles = 3;

/// The corners go bottom left, top left, top right, bottom right.
using ShadedQuad = std::function<void(const std::array<Vec2, 4>& corners, const std::array<Color32, 4>& colors)>;

/// Covers what lies in `area` outside all circles with quads of `color`, which fades in over `edgeBlur`.
void ShadeOutside(const Rect& area, std::span<const AreaCircle> circles, float edgeBlur, const Color& color,
                  const ShadedQuad& addQuad);

}  // namespace tyrsk
