#include "support/core/EndTests.h"

#include <cstdlib>

namespace support {

void EndTests(int result) {
    std::exit(result);
}

}  // namespace support
