#include "support/core/FullDisk.h"

#include <sys/resource.h>

#include <csignal>

namespace support {

static void LimitFileSize(rlim_t bytes) {
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    limit.rlim_cur = bytes;
    setrlimit(RLIMIT_FSIZE, &limit);
}

FullDisk::FullDisk(int64_t bytes) {
    std::signal(SIGXFSZ, SIG_IGN);  // otherwise, the write would end the program
    LimitFileSize(bytes);
}

FullDisk::~FullDisk() {
    LimitFileSize(RLIM_INFINITY);
}

}  // namespace support
