#pragma once

#include "engine/ui/UiMesh.h"

namespace engine {

/// A rectangle with round corners, drawn with smooth edges at any scale. A large radius makes a pill or a circle.
struct RoundedRect {
    struct Look {
        Color top;
        Color bottom;
        float borderWidth = 0;  ///< inside the edge; rounded to whole pixels; 0 for none
        Color border = Color::kClear;
        float glowWidth = 0;  ///< outside the edge, fading away
        Color glow = Color::kClear;
    };

    Rect area;
    float radius = 0;

    bool Contains(Vec2 point) const;
    /// Adds the shape to the mesh, without a texture.
    void AddTo(UiMesh& mesh, const Look& look, float pixelsPerUnit) const;

    /// The radius, limited to half of the shorter side.
    float FittedRadius() const;
    /// Returns one of the `4 * (segments + 1)` points of the outline, moved `inset` inwards. The points run
    /// anticlockwise from the right edge.
    Vec2 Point(int index, int segments, float inset) const;
    /// The number of segments that make a corner look round.
    int Segments(float pixelsPerUnit) const;
};

}  // namespace engine
