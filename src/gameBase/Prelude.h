#pragma once

// Game code uses the framework and the engine without qualification.

namespace zevrin {}
namespace engine {}

namespace tyrsk {
using namespace zevrin;
using namespace engine;
}  // namespace tyrsk
