#pragma once

#include <string>

namespace zevrin {

class Utils {
public:
    /// The calling thread's stack, a frame on each line.
    static std::string GetCurrentStackTrace();
};

}  // namespace zevrin
