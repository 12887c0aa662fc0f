#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Buffers.h"

namespace engine {

/// A sound in the format that the mixer plays: 16-bit stereo at kSampleRate.
struct AudioClip {
    /// The packer writes sounds at this rate, since they have almost nothing above 10 kHz. Resampling a tune on loading
    /// would take longer than loading the rest of a map.
    static constexpr int kSampleRate = 22050;
    static constexpr int kChannels = 2;

    /// Works without an audio device. Throws InvalidDataError unless `wav` is a WAV file.
    static std::shared_ptr<AudioClip> FromWav(std::string name, zevrin::ConstSegment wav);

    float Duration() const { return static_cast<float>(samples.size()) / (kSampleRate * kChannels); }

    std::string name;
    std::vector<int16_t> samples;
};

using AudioClipPtr = std::shared_ptr<const AudioClip>;

}  // namespace engine
