#pragma once

#include <cstdint>

namespace engine {

/// The frame loop's clocks, in seconds. They move only between frames.
class Time {
public:
    /// The game time that this frame covers.
    static float Delta();
    /// Game time since the client started.
    static float Now();
    /// Real time also counts the stalls that game time skips.
    static float RealDelta();
    static float Real();
    /// Real time at full precision, for spans measured late in a long session.
    static double RealPrecise();
    /// 1 during the first frame.
    static int64_t FrameCount();
};

}  // namespace engine
