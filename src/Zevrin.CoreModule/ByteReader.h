#pragma once

#include "Zevrin.CoreModule/Buffers.h"

namespace zevrin {

/// A read-only cursor over bytes that must outlive it. It owns nothing, so it lives on the stack and needs no pool.
class ByteReader final : public IReadableBuffer {
public:
    ByteReader() = default;
    explicit ByteReader(ConstSegment data) { Init(data); }

    using IReadableBuffer::Init;
    void Clear() { Init({}); }
};

}  // namespace zevrin
