#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

class LineReader;

/// How one property of a bone, slot or node changes during a clip.
struct Track {
    /// X, Y and Angle are added to the set-up pose, the scales multiply it, and Alpha and Active replace its values.
    /// Only tracks of nodes, not of bones or slots, can use Active.
    enum class Channel : uint8_t { X, Y, Angle, Scale, ScaleX, ScaleY, Alpha, Active };
    enum class Ease : uint8_t { Smooth, Linear, Step };
    struct Key {
        float time;  ///< in the clip, from 0 to 1
        float value;
    };

    /// Reads "channel [linear|step] keys". The caller must set the target.
    static Track Read(LineReader& line);

    /// Returns the value at a time. Between two keys, the value depends on `ease`. Before the first key, it is the
    /// first key's value. After the last key, it is the last key's value.
    float Sample(float time) const {
        const Key* from = keys.data();
        const Key* const last = &keys.back();
        if (time <= from->time) return from->value;
        while (from != last && time >= from[1].time) ++from;
        if (from == last || ease == Ease::Step) return from->value;
        float t = (time - from->time) / (from[1].time - from->time);
        if (ease == Ease::Smooth) t = t * t * (3 - 2 * t);
        return from->value + (from[1].value - from->value) * t;
    }

    uint16_t target = 0;
    Channel channel = Channel::X;
    Ease ease = Ease::Smooth;
    std::vector<Key> keys;  ///< at least one, in ascending time
};

struct AnimationClip {
    /// Reads "name seconds [loop]".
    static AnimationClip Read(LineReader& line);

    /// Converts the number of times that a clip has been played, such as 2.5, to a position in it from 0 to 1.
    static float Position(double plays, bool looping);

    std::string name;
    float length = 1;  ///< in seconds, above 0
    bool loop = false;
    std::vector<Track> tracks;
};

}  // namespace engine
