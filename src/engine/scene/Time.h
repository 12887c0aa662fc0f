#pragma once

#include <cstdint>

namespace engine {

/// The clocks of the frame loop, in seconds. They change only between frames.
class Time {
public:
    /// The game time that this frame covers.
    static float Delta();
    /// Game time since the client started.
    static float Now();
    /// Real time. It also counts the part of a very long frame that game time leaves out.
    static float RealDelta();
    static float Real();
    /// Real time in double precision, for measuring intervals in a long session.
    static double RealPrecise();
    /// 1 during the first frame.
    static int64_t FrameCount();
};

}  // namespace engine
