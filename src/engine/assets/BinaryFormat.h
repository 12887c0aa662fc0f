#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/ByteReader.h"

/// What the stored forms of archives and assets are made of.
namespace engine::BinaryFormat {

/// Appends to a vector, without the size limit of a network buffer.
class Writer final : public zevrin::IWritableBuffer {
public:
    /// A 32-bit length, then the bytes.
    void WriteBlob(zevrin::ConstSegment blob);
    void WriteText(std::string_view text) { WriteBlob(zevrin::AsBytes(text)); }
    void WriteCount(size_t count);

    zevrin::Segment WriteSpace(int count) override;
    zevrin::Segment GetWritableBuff() override { return {}; }

    std::vector<uint8_t> bytes;
};

// These throw InvalidDataError for a length or count that the rest of the input cannot hold.
zevrin::ConstSegment ReadBlob(zevrin::IReadableBuffer& reader);
std::string ReadText(zevrin::IReadableBuffer& reader);
size_t ReadCount(zevrin::IReadableBuffer& reader);

/// The tag, the MD5 of the body, and the body.
std::vector<uint8_t> Seal(std::string_view tag, zevrin::ConstSegment body);
/// Reads the body. Throws InvalidDataError when the tag or the digest differs.
zevrin::ByteReader Unseal(std::string_view tag, zevrin::ConstSegment sealed);

}  // namespace engine::BinaryFormat
