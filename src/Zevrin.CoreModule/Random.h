#pragma once

#include <cstdint>

namespace zevrin {

/// Generates pseudo-random numbers for the game, not for security. The same seed gives the same sequence on every
/// platform.
///
/// Each client (`Runtime`) has its own generator, which the static functions use. Call them only on the main thread.
class Random {
public:
    /// Takes its seed from the client's generator. So after `InitState`, this generator is repeatable too.
    Random();
    explicit Random(uint64_t seed) : mState(seed) {}

    /// Returns a number in [0, 2^31 - 1).
    int32_t Next();
    /// Returns a number in [0, max), or 0 when `max` is not positive.
    int32_t Next(int32_t max);
    /// Returns a number in [min, max), or `min` when `max` is not greater.
    int32_t Next(int32_t min, int32_t max);
    /// Returns a number in [0, 1).
    double NextDouble();

    /// The client's generator. Its first seed is random.
    static Random& Shared();
    static void InitState(uint64_t seed);

    /// Returns a number in [min, max), or `min` when `max` is not greater.
    static int32_t Range(int32_t min, int32_t max);
    /// Returns a number in [min, max].
    static float Range(float min, float max);
    /// Returns a number in [0, 1].
    static float Value();

private:
    uint64_t NextBits();

    uint64_t mState;
};

}  // namespace zevrin
