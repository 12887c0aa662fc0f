/*
 * Shrinks rectangles by edge distances and parses such distances from text.
 */
#include "engine/ui/Insets.h"

#include <algorithm>

#include "engine/scene/Values.h"

namespace engine {

Rect Insets::Shrink(const Rect& area) const {
    return {area.x + left, area.y + bottom, std::max(0.0f, area.width - left - right),
            std::max(0.0f, area.height - top - bottom)};
}

void ParseValue(std::string_view text, Insets& value) {
    const std::vector<float> n = ParseNumbers(text);
    switch (n.size()) {
        case 1: value = {n[0], n[0], n[0], n[0]}; break;
        // The horizontal distance comes first, unlike in CSS: "10 4" gives 10 at the left and
        // right, 4 at the top and bottom.
        case 2: value = {n[1], n[0], n[1], n[0]}; break;
        case 4: value = {n[0], n[1], n[2], n[3]}; break;
        default: throw ValueError("expected one, two or four numbers");
    }
}

}  // namespace engine
