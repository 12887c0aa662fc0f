#pragma once

#include <span>

#include "engine/ui/UiMesh.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

struct AreaCircle {
    Vec2 centre{};
    float radius = 0;

    bool operator==(const AreaCircle&) const = default;
};

/// The maximum number of circles on an overlay.
inline constexpr size_t kMaxAreaCircles = 3;

/// Adds triangles of `color` that cover the part of `area` outside all circles. The colour fades in over `edgeBlur`.
void ShadeOutside(UiMesh& mesh, const Rect& area, std::span<const AreaCircle> circles, float edgeBlur,
                  const Color& color);

}  // namespace tyrsk
