#pragma once

#include "Zevrin.CoreModule/Buffers.h"

namespace zevrin {

/// Reads bytes that another object owns and that must exist longer than the reader. It allocates nothing, so it can be
/// a local variable and needs no pool.
class ByteReader final : public IReadableBuffer {
public:
    ByteReader() = default;
    explicit ByteReader(ConstSegment data) { Init(data); }

    using IReadableBuffer::Init;
    void Clear() { Init({}); }
};

}  // namespace zevrin
