#include "Zevrin.CoreModule/Random.h"

#include <cmath>
#include <limits>
#include <random>

#include "Zevrin.CoreModule/Runtime.h"

namespace zevrin {
namespace {

struct SharedRandom : Singleton<SharedRandom> {
    Random generator{std::random_device()()};
};

}  // namespace

Random::Random() : mState(Shared().NextBits()) {}

// The SplitMix64 algorithm. The standard engines would need <random> in the header, and the standard distributions give
// different results with different libraries.
uint64_t Random::NextBits() {
    uint64_t bits = mState += 0x9E3779B97F4A7C15;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
    return bits ^ (bits >> 31);
}

int32_t Random::Next() {
    return Next(std::numeric_limits<int32_t>::max());
}

int32_t Random::Next(int32_t max) {
    return Next(0, max);
}

int32_t Random::Next(int32_t min, int32_t max) {
    if (max <= min) return min;
    const auto count = static_cast<uint64_t>(int64_t{max} - min);
    return static_cast<int32_t>(min + static_cast<int64_t>(NextBits() % count));
}

double Random::NextDouble() {
    constexpr int kBits = std::numeric_limits<double>::digits;
    return std::ldexp(static_cast<double>(NextBits() >> (64 - kBits)), -kBits);
}

Random& Random::Shared() {
    return SharedRandom::Instance().generator;
}

void Random::InitState(uint64_t seed) {
    Shared() = Random(seed);
}

int32_t Random::Range(int32_t min, int32_t max) {
    return Shared().Next(min, max);
}

float Random::Range(float min, float max) {
    return std::lerp(min, max, Value());
}

float Random::Value() {
    return static_cast<float>(Shared().NextDouble());
}

}  // namespace zevrin
