#include "engine/assets/BinaryFormat.h"

#include <algorithm>
#include <limits>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Crypto.h"

namespace engine::BinaryFormat {

using namespace zevrin;

namespace {

constexpr size_t kDigestBytes = 16;
constexpr size_t kMaxCount = std::numeric_limits<int32_t>::max();

}  // namespace

void Writer::WriteBlob(ConstSegment blob) {
    WriteCount(blob.size());
    bytes.insert(bytes.end(), blob.begin(), blob.end());
}

void Writer::WriteCount(size_t count) {
    if (count > kMaxCount) throw ArgumentOutOfRangeError("too large to be stored");
    WriteInt32(static_cast<int32_t>(count));
}

Segment Writer::WriteSpace(int count) {
    bytes.resize(bytes.size() + count);
    return Segment(bytes).last(count);
}

ConstSegment ReadBlob(IReadableBuffer& reader) {
    return reader.ReadBytes(static_cast<int>(ReadCount(reader)));
}

std::string ReadText(IReadableBuffer& reader) {
    return std::string(AsText(ReadBlob(reader)));
}

size_t ReadCount(IReadableBuffer& reader) {
    const int32_t count = reader.Available() >= static_cast<int>(sizeof(int32_t)) ? reader.ReadInt32() : -1;
    if (count < 0 || count > reader.Available()) throw InvalidDataError("a length runs past the end of the data");
    return static_cast<size_t>(count);
}

std::vector<uint8_t> Seal(std::string_view tag, ConstSegment body) {
    const Crypto::Bytes digest = Crypto::Md5(body);
    std::vector<uint8_t> sealed(tag.begin(), tag.end());
    sealed.insert(sealed.end(), digest.begin(), digest.end());
    sealed.insert(sealed.end(), body.begin(), body.end());
    return sealed;
}

ByteReader Unseal(std::string_view tag, ConstSegment sealed) {
    if (!AsText(sealed).starts_with(tag) || sealed.size() < tag.size() + kDigestBytes || sealed.size() > kMaxCount) {
        throw InvalidDataError("the file is not of the format " + std::string(tag));
    }
    const ConstSegment body = sealed.subspan(tag.size() + kDigestBytes);
    if (!std::ranges::equal(Crypto::Md5(body), sealed.subspan(tag.size(), kDigestBytes))) {
        throw InvalidDataError("the file is damaged or cut short");
    }
    return ByteReader(body);
}

}  // namespace engine::BinaryFormat
