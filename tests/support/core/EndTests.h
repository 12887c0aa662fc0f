#pragma once

namespace support {

/// Ends the program after its tests, and returns `result` to the system.
[[noreturn]] void EndTests(int result);

}  // namespace support
