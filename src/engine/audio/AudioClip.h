#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Buffers.h"

namespace engine {

/// A sound in the format that the mixer plays: 16-bit stereo at kSampleRate.
struct AudioClip {
    /// The packer writes sounds at this rate, because resampling a long tune while a map loads would be slow.
    static constexpr int kSampleRate = 22050;
    static constexpr int kChannels = 2;

    /// Works without an audio device. Throws InvalidDataError when `wav` is not a WAV file that can be played.
    static std::shared_ptr<AudioClip> FromWav(std::string name, zevrin::ConstSegment wav);

    float Duration() const { return static_cast<float>(samples.size()) / (kSampleRate * kChannels); }

    std::string name;
    std::vector<int16_t> samples;
};

using AudioClipPtr = std::shared_ptr<const AudioClip>;

}  // namespace engine
