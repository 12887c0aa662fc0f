#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/ByteReader.h"

/// The building blocks of the stored forms of archives and assets.
namespace engine::BinaryFormat {

/// Appends to a vector, without the size limit of a network buffer.
class Writer final : public zevrin::IWritableBuffer {
public:
    /// Writes the length as 32 bits, then the bytes.
    void WriteBlob(zevrin::ConstSegment blob);
    void WriteText(std::string_view text) { WriteBlob(zevrin::AsBytes(text)); }
    void WriteCount(size_t count);

    zevrin::Segment WriteSpace(int count) override;
    zevrin::Segment GetWritableBuff() override { return {}; }

    std::vector<uint8_t> bytes;
};

// These throw InvalidDataError when a length or count exceeds the rest of the input.
zevrin::ConstSegment ReadBlob(zevrin::IReadableBuffer& reader);
std::string ReadText(zevrin::IReadableBuffer& reader);
size_t ReadCount(zevrin::IReadableBuffer& reader);

/// Returns the tag, the MD5 digest of the body, and the body.
std::vector<uint8_t> Seal(std::string_view tag, zevrin::ConstSegment body);
/// Returns a reader for the body. Throws InvalidDataError when the tag or the digest is wrong.
zevrin::ByteReader Unseal(std::string_view tag, zevrin::ConstSegment sealed);

}  // namespace engine::BinaryFormat
