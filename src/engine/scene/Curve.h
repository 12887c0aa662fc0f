#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/Math.h"

namespace engine {

/// A value over time through keys, joined by cubic pieces and level beyond the ends. With no keys it is 0.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        /// The slopes with which the curve arrives and leaves.
        float inSlope = 0;
        float outSlope = 0;
    };

    Curve() = default;
    /// The keys may come in any order.
    explicit Curve(std::vector<Key> keys);
    /// Straight lines through the (time, value) points.
    static Curve Linear(const std::vector<Vec2>& points);

    float Evaluate(float time) const;

private:
    std::vector<Key> keys_;
};

/// A colour over time through keys, blended linearly and level beyond the ends. With no keys it is white.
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
    std::vector<Key> keys_;
};

/// Points "time value, time value, ..." joined by straight lines, or after "smooth" by curves that are level at each.
void ParseValue(std::string_view text, Curve& value);
/// "time colour, time colour, ...".
void ParseValue(std::string_view text, Gradient& value);

}  // namespace engine
