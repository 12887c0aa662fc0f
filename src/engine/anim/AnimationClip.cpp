#include "engine/anim/AnimationClip.h"

#include <cmath>

#include "engine/anim/LineReader.h"

namespace engine {
namespace {

Track::Channel ReadChannel(std::string_view name) {
    using enum Track::Channel;
    constexpr std::pair<std::string_view, Track::Channel> kChannels[] = {
        {"x", X},           {"y", Y},           {"angle", Angle}, {"scale", Scale},
        {"scaleX", ScaleX}, {"scaleY", ScaleY}, {"alpha", Alpha}, {"active", Active}};
    for (const auto& [known, channel] : kChannels) {
        if (known == name) return channel;
    }
    throw ValueError("unknown channel '" + std::string(name) + "'");
}

}  // namespace

Track Track::Read(LineReader& line) {
    Track track;
    track.channel = ReadChannel(line.Next("channel"));
    if (line.Take("linear")) track.ease = Ease::Linear;
    if (line.Take("step") || track.channel == Channel::Active) track.ease = Ease::Step;

    std::vector<std::string_view> words{line.Next("keys")};
    while (!line.AtEnd()) words.push_back(line.Next("key"));
    for (const std::string_view word : words) {
        const size_t colon = word.find(':');
        const float evenTime = words.size() > 1 ? float(track.keys.size()) / float(words.size() - 1) : 0;
        const Key key = colon == word.npos
                            ? Key{evenTime, Parse<float>(word)}
                            : Key{Parse<float>(word.substr(0, colon)), Parse<float>(word.substr(colon + 1))};
        if (!(key.time >= 0 && key.time <= 1) || (!track.keys.empty() && key.time <= track.keys.back().time)) {
            throw ValueError("the times of keys must rise from 0 to 1");
        }
        track.keys.push_back(key);
    }
    return track;
}

AnimationClip AnimationClip::Read(LineReader& line) {
    AnimationClip clip;
    clip.name = line.Next("name");
    clip.length = Parse<float>(line.Next("length"));
    if (!(clip.length > 0)) throw ValueError("a clip needs a length above 0");
    clip.loop = line.Take("loop");
    return clip;
}

float AnimationClip::Position(double plays, bool looping) {
    return Clamp01(float(looping ? plays - std::floor(plays) : plays));
}

}  // namespace engine
