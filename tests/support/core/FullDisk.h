#pragma once

#include <cstdint>

namespace support {

/// While this object exists, a write that would make a file larger than `bytes` fails, as it does on a full disk.
class FullDisk {
public:
    explicit FullDisk(int64_t bytes);
    ~FullDisk();
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;
};

}  // namespace support
