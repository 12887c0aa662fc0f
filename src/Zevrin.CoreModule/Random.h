#pragma once

#include <cstdint>

namespace zevrin {

/// Pseudo-random numbers for play, never for secrets. One seed gives the same sequence on every platform.
///
/// The static functions draw from the current runtime's generator, on the main thread.
class Random {
public:
    /// Seeded from the runtime's generator, so `InitState` makes this one repeatable too.
    Random();
    explicit Random(uint64_t seed) : mState(seed) {}

    /// In [0, 2^31 - 1).
    int32_t Next();
    /// In [0, max); 0 when `max` is not positive.
    int32_t Next(int32_t max);
    /// In [min, max); `min` when that range is empty.
    int32_t Next(int32_t min, int32_t max);
    /// In [0, 1).
    double NextDouble();

    /// The runtime's generator. It starts from an unpredictable seed.
    static Random& Shared();
    static void InitState(uint64_t seed);

    /// In [min, max); `min` when that range is empty.
    static int32_t Range(int32_t min, int32_t max);
    /// Between the two, both included.
    static float Range(float min, float max);
    /// In [0, 1].
    static float Value();

private:
    uint64_t NextBits();

    uint64_t mState;
};

}  // namespace zevrin
