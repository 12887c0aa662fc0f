#include "pack/maps/MapPlan.h"

#include <algorithm>

namespace pack {

using engine::Vec2;

bool MapPlan::Shape::Covers(Vec2 point, float margin) const {
    const float reach = width / 2 + margin;
    bool inside = false;
    for (size_t i = 1; i < points.size(); ++i) {
        // Uses plain floats, because vectors are slow in unoptimised builds, and this function is called very often.
        const float x = point.x - points[i - 1].x, y = point.y - points[i - 1].y;
        const float dx = points[i].x - points[i - 1].x, dy = points[i].y - points[i - 1].y;
        const float along = engine::Clamp01((x * dx + y * dy) / (dx * dx + dy * dy));
        if (std::hypot(x - dx * along, y - dy * along) < reach) return true;
        if ((points[i - 1].y > point.y) != (points[i].y > point.y) && x < dx * y / dy) inside = !inside;
    }
    return inside && kind != Kind::Path;
}

engine::Rect MapPlan::Prop::Bounds() const {
    return {kind->bounds.x + position.x, kind->bounds.y + position.y, kind->bounds.width, kind->bounds.height};
}

float MapPlan::Prop::Front() const {
    // The front is where the prop's blocked cells begin, because people can walk up to them. These cells begin up
    // to half a cell behind the front edge of `blocks`.
    return position.y + (kind->blocks.width > 0 ? kind->blocks.y + kCellSize / 2 : 0);
}

bool MapPlan::IsOn(Shape::Kind kind, Vec2 point, float margin) const {
    return std::ranges::any_of(shapes, [&](const Shape& s) { return s.kind == kind && s.Covers(point, margin); });
}

bool MapPlan::IsOnRim(Vec2 point) const {
    const Vec2 centre = size / 2.0f;
    const Vec2 outwards = glm::max(glm::abs(point - centre) - (centre - 2 * kRim), Vec2(0));
    return glm::length(outwards) >= kRim;
}

bool MapPlan::HidesPeople(const Prop& prop) const {
    const engine::Rect bounds = prop.Bounds();
    const Vec2 nearestToCentre = glm::clamp(size / 2.0f, {bounds.x, prop.Front()}, bounds.Max());
    return !prop.kind->flat && !IsOnRim(nearestToCentre);
}

bool MapPlan::IsBlocked(Vec2 point) const {
    if (IsOnRim(point)) return true;
    if (IsOn(Shape::Kind::Water, point) && !IsOn(Shape::Kind::Path, point)) return true;
    return std::ranges::any_of(props, [&](const Prop& prop) {
        return prop.kind->blocks.width > 0 && prop.kind->blocks.Contains(point - prop.position);
    });
}

}  // namespace pack
