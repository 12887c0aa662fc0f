#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace pack {

/// Returns a mono WAV file with four bits per sample (IMA ADPCM). `samples` are between -1 and 1. The sound may become
/// up to 6 ms longer.
std::vector<uint8_t> ToWav(std::span<const float> samples, int sampleRate);

}  // namespace pack
