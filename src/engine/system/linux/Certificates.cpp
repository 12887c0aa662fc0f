#include "engine/system/Certificates.h"

namespace engine {

Certificates::Certificates(void*) {}  // libcurl trusts the system's certificates by default.

bool Certificates::Search() {
    return false;
}

bool Certificates::IsSearching() const {
    return false;
}

}  // namespace engine
