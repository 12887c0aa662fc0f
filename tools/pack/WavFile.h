#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace pack {

/// Returns a mono WAV file with four bits per sample (IMA ADPCM). `samples` are between -1 and 1. Silence fills the
/// last block, so the sound may become a little longer.
std::vector<uint8_t> ToWav(std::span<const float> samples, int sampleRate);

}  // namespace pack
