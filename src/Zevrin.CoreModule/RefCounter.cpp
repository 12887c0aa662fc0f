#include "Zevrin.CoreModule/RefCounter.h"

#include "Zevrin.CoreModule/Logger.h"

namespace zevrin {

void RefCounter::Release() {
    const int32_t remaining = mRefCount.fetch_sub(1, std::memory_order_acq_rel) - 1;
    if (remaining == 0) {
        OnReleased();
    } else if (remaining < 0) {
        Logger::Error("RefCounter error! RefCount < 0");
    }
}

}  // namespace zevrin
