#pragma once

#include <map>
#include <string>
#include <vector>

#include "pack/PackStep.h"
#include "pack/maps/Scenery.h"

namespace pack {

/// A map as its source file describes it (docs/maps.md), in world x and z.
struct MapPlan {
    using Vec2 = engine::Vec2;

    static constexpr float kCellSize = 0.5f;
    /// The width of the blocked rim along the map's edge. The rim is wider in the corners. Without the rim, the buttons
    /// of the HUD would cover a player at the edge.
    static constexpr float kRim = 3;

    /// A piece of ground. A path is a line with a width. The other kinds are outlines.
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
        /// Returns the position of the prop's front. People who stand further up the map are behind the prop.
        float Front() const;
    };
    struct Object {
        int32_t id;
        std::string name;
        engine::Rect area;
        std::map<std::string, std::string> properties;
    };

    /// Reads a map from its source file. `scenery` must outlive the result, which contains pointers into it.
    static MapPlan Read(const SourceFile& file, const Scenery& scenery);

    bool IsOnRim(Vec2 point) const;
    /// Whether people can walk behind the prop.
    bool HidesPeople(const Prop& prop) const;
    /// Returns true on the rim, in the blocked area of scenery, and in water without a path across it.
    bool IsBlocked(Vec2 point) const;
    bool IsOn(Shape::Kind kind, Vec2 point, float margin = 0) const;

    std::string name;
    Vec2 size{};
    std::string groundColor;
    Product::Reference music;  ///< its text is empty for no music
    std::vector<Shape> shapes;
    std::vector<Prop> props;  ///< in painting order
    /// Only for the preview of a layout: one row of buildings for each kind.
    std::vector<Prop> buildings;
    std::vector<Object> wayPoints, triggers;
    /// The layouts that a player can choose for a home's map. The scenery and the places of the chosen layout are added
    /// to those of the map.
    std::vector<MapPlan> layouts;
};

}  // namespace pack
