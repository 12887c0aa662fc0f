#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/Math.h"

namespace engine {

/// A value that changes over time. It is defined by keys, interpolated between them with cubic curves, and constant
/// before the first and after the last. Without keys it is 0.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        /// The slopes of the curve just before and just after the key.
        float inSlope = 0;
        float outSlope = 0;
    };

    Curve() = default;
    /// The keys may come in any order.
    explicit Curve(std::vector<Key> keys);
    /// Joins the (time, value) points by straight lines.
    static Curve Linear(const std::vector<Vec2>& points);

    float Evaluate(float time) const;

private:
    std::vector<Key> keys;
};

/// A colour that changes over time. It is defined by keys, interpolated linearly between them, and constant before the
/// first and after the last. Without keys it is white.
class Gradient {
public:
    struct Key {
        float time = 0;
        Color color;
    };

    Gradient() = default;
    explicit Gradient(std::vector<Key> keys);

    Color Evaluate(float time) const;

private:
    std::vector<Key> keys;
};

/// Parses points written as "time value, time value, ...", and joins them by straight lines. If the text begins with
/// the word "smooth", joins them by curves that are level at each point.
void ParseValue(std::string_view text, Curve& value);
/// Parses keys written as "time colour, time colour, ...".
void ParseValue(std::string_view text, Gradient& value);

}  // namespace engine
