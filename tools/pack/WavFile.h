#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace pack {

/// A mono sound in four bits a sample (IMA ADPCM), from samples between -1 and 1. It may last 6 ms longer.
std::vector<uint8_t> ToWav(std::span<const float> samples, int sampleRate);

}  // namespace pack
