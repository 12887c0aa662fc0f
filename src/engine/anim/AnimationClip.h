#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

class LineReader;

/// One value of one bone, slot or node over the course of a clip.
struct Track {
    /// X, Y and Angle add to the set-up pose, the scales multiply it, Alpha and Active (nodes only) replace it.
    enum class Channel : uint8_t { X, Y, Angle, Scale, ScaleX, ScaleY, Alpha, Active };
    enum class Ease : uint8_t { Smooth, Linear, Step };
    struct Key {
        float time;  ///< from 0 to 1 of the clip
        float value;
    };

    /// Reads "channel [linear|step] keys". The target is left to the caller.
    static Track Read(LineReader& line);

    /// Level before the first key and after the last.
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
    std::vector<Key> keys;  ///< at least one, in rising time
};

struct AnimationClip {
    /// Reads "name seconds [loop]".
    static AnimationClip Read(LineReader& line);

    /// Where in the clip, from 0 to 1, a playback is that has covered so many times its length.
    static float Position(double plays, bool looping);

    std::string name;
    float length = 1;  ///< seconds, above 0
    bool loop = false;
    std::vector<Track> tracks;
};

}  // namespace engine
