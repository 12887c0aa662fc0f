#pragma once

#include <string>

#include "Zevrin.CoreModule/Buffers.h"

namespace engine {

/// The content of a large file, as read-only memory. The system reads each part when it is first used. Other clients
/// may rename the file meanwhile.
class MappedFile {
public:
    /// The content is empty if the file cannot be read.
    explicit MappedFile(const std::string& path);
    ~MappedFile();
    MappedFile(const MappedFile&) = delete;
    MappedFile& operator=(const MappedFile&) = delete;

    zevrin::ConstSegment Bytes() const { return bytes; }

private:
    zevrin::ConstSegment bytes;
};

}  // namespace engine
