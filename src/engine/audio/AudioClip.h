#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Buffers.h"

namespace engine {

/// A sound, held as the mixer plays it: 16-bit stereo at kSampleRate.
struct AudioClip {
    static constexpr int kSampleRate = 44100;
    static constexpr int kChannels = 2;

    /// Needs no audio device. Throws InvalidDataError unless `wav` is a WAV file.
    static std::shared_ptr<AudioClip> FromWav(std::string name, zevrin::ConstSegment wav);

    float Duration() const { return static_cast<float>(samples.size()) / (kSampleRate * kChannels); }

    std::string name;
    std::vector<int16_t> samples;
};

using AudioClipPtr = std::shared_ptr<const AudioClip>;

}  // namespace engine
