#pragma once

#include <map>
#include <string>
#include <vector>

#include "pack/maps/Scenery.h"

namespace pack {

/// A map as its source file describes it (docs/maps.md), in world x and z.
struct MapPlan {
    using Vec2 = engine::Vec2;

    static constexpr float kCellSize = 0.5f;
    /// Nobody walks this near to the map's edge, nor in its corners: the view ends there, and the HUD lies upon it.
    static constexpr float kRim = 3;

    /// A stretch of ground. A path is a line with a width, the others are outlines.
    struct Shape {
        enum class Kind { Path, Yard, Water };

        Kind kind;
        std::vector<Vec2> points;
        float width = 0;

        /// Whether the point lies on the shape, or within `margin` of it.
        bool Covers(Vec2 point, float margin = 0) const;
    };
    struct Prop {
        const SceneryKind* kind;
        Vec2 position;

        engine::Rect Bounds() const;
        /// Whoever stands further up the map than this is behind it.
        float Front() const;
    };
    struct Object {
        int32_t id;
        std::string name;
        engine::Rect area;
        std::map<std::string, std::string> properties;
    };

    /// The plan points into `scenery`.
    static MapPlan Read(const SourceFile& file, const Scenery& scenery);

    bool IsOnRim(Vec2 point) const;
    /// Whether there is ground to walk on behind it.
    bool HidesPeople(const Prop& prop) const;
    /// The rim blocks, and water does, except where a path crosses it.
    bool IsBlocked(Vec2 point) const;
    bool IsOn(Shape::Kind kind, Vec2 point, float margin = 0) const;

    std::string name;
    Vec2 size{};
    std::string groundColor;
    /// The name of a sound; may be empty.
    std::string music;
    std::vector<Shape> shapes;
    std::vector<Prop> props;  ///< in painting order
    /// Of a layout: a row of each kind of building, where it wants them. Only its preview shows them.
    std::vector<Prop> buildings;
    std::vector<Object> wayPoints, triggers;
    /// Of a home land. Each has only its own name, scenery and places, which come on top of the map's.
    std::vector<MapPlan> layouts;
};

}  // namespace pack
