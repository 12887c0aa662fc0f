#pragma once

#include <string_view>

#include "engine/scene/Math.h"

namespace engine {

/// Distances inwards from the four edges of a rectangle.
struct Insets {
    float top = 0, right = 0, bottom = 0, left = 0;

    Vec2 Total() const { return {left + right, top + bottom}; }
    /// Returns the rectangle without the insets. Its size is never negative.
    Rect Shrink(const Rect& area) const;
    bool operator==(const Insets&) const = default;
};

/// Parses one, two or four numbers: "all", "horizontal vertical" or "top right bottom left".
void ParseValue(std::string_view text, Insets& value);

}  // namespace engine
