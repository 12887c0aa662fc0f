#pragma once

// Lets game code use the namespaces zevrin and engine without a prefix.

namespace zevrin {}
namespace engine {}

namespace tyrsk {
using namespace zevrin;
using namespace engine;
}  // namespace tyrsk
