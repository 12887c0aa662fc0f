#include "engine/system/Certificates.h"

namespace engine {

void Certificates::TrustSystem(void*) {}  // libcurl does so by default.

}  // namespace engine
