/*
 * Evaluates keyed curves and colour gradients over time, and parses both from text. The
 * constructors sort the keys by time, and both Evaluate methods need that order for their binary
 * search. Parsed curve points either get straight-line slopes from Linear or keep slopes of zero,
 * which makes the curve level at each point.
 */
#include "engine/scene/Curve.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Values.h"

namespace engine {

Curve::Curve(std::vector<Key> keys) : keys(std::move(keys)) {
    // Stable, so among keys with equal times the last one given sets the value from that time on.
    std::ranges::stable_sort(this->keys, {}, &Key::time);
}

Curve Curve::Linear(const std::vector<Vec2>& points) {
    std::vector<Key> keys;
    for (const Vec2& point : points) keys.push_back({point.x, point.y});
    Curve curve(std::move(keys));
    for (size_t i = 1; i < curve.keys.size(); ++i) {
        Key& from = curve.keys[i - 1];
        Key& to = curve.keys[i];
        // Keys with equal times would divide by zero here. They keep a slope of 0 and form a step.
        if (to.time > from.time) from.outSlope = to.inSlope = (to.value - from.value) / (to.time - from.time);
    }
    return curve;
}

float Curve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    // The first key later than `time`, so from.time <= time < to->time below and the span is never
    // zero.
    const auto to = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (to == keys.begin()) return to->value;
    const Key& from = *(to - 1);
    if (to == keys.end()) return from.value;

    // Cubic Hermite interpolation.
    const float span = to->time - from.time;
    const float t = (time - from.time) / span;
    const float rest = 1 - t;
    // With keys (0, 10) and (2, 20), slopes of 5 and time 0.5, t is 0.25: the first term adds
    // 1.5625 and the slopes add 0.9375, giving 12.5, as on a straight line.
    return from.value + (to->value - from.value) * t * t * (3 - 2 * t) +
           span * t * rest * (from.outSlope * rest - to->inSlope * t);
}

Gradient::Gradient(std::vector<Key> keys) : keys(std::move(keys)) {
    std::ranges::stable_sort(this->keys, {}, &Key::time);
}

Color Gradient::Evaluate(float time) const {
    if (keys.empty()) return Color::kWhite;
    const auto to = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (to == keys.begin()) return to->color;
    const Key& from = *(to - 1);
    if (to == keys.end()) return from.color;
    return Lerp(from.color, to->color, (time - from.time) / (to->time - from.time));
}

void ParseValue(std::string_view text, Curve& value) {
    constexpr std::string_view kSmooth = "smooth";
    const bool smooth = text.starts_with(kSmooth);
    std::vector<Vec2> points;
    std::vector<Curve::Key> levelKeys;
    for (const std::string_view part : SplitList(smooth ? text.substr(kSmooth.size()) : text)) {
        const std::vector<float> numbers = ParseNumbers(part);
        if (numbers.size() != 2) throw ValueError("a point of a curve is a time and a value");
        points.emplace_back(numbers[0], numbers[1]);
        levelKeys.push_back({numbers[0], numbers[1]});
    }
    // Assigned only after every point has been parsed, so an error leaves the old value in place.
    value = smooth ? Curve(std::move(levelKeys)) : Curve::Linear(points);
}

void ParseValue(std::string_view text, Gradient& value) {
    std::vector<Gradient::Key> keys;
    for (const std::string_view part : SplitList(text)) {
        const size_t space = part.find(' ');
        if (space == std::string_view::npos) throw ValueError("a key of a gradient is a time and a colour");
        keys.push_back({Parse<float>(part.substr(0, space)), Parse<Color>(part.substr(space))});
    }
    value = Gradient(std::move(keys));
}

}  // namespace engine
