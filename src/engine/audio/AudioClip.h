#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Zevrin.CoreModule/Buffers.h"

namespace engine {

/// A sound, held as the mixer plays it: 16-bit stereo at kSampleRate.
struct AudioClip {
    /// The rate of the packer's sounds, which have next to nothing above 10 kHz: converting a tune takes longer than
    /// loading all else of a map.
    static constexpr int kSampleRate = 22050;
    static constexpr int kChannels = 2;

    /// Needs no audio device. Throws InvalidDataError unless `wav` is a WAV file.
    static std::shared_ptr<AudioClip> FromWav(std::string name, zevrin::ConstSegment wav);

    float Duration() const { return static_cast<float>(samples.size()) / (kSampleRate * kChannels); }

    std::string name;
    std::vector<int16_t> samples;
};

using AudioClipPtr = std::shared_ptr<const AudioClip>;

}  // namespace engine
