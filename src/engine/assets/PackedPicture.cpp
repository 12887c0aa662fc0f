#include "engine/assets/PackedPicture.h"

#include <algorithm>
#include <cstring>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/assets/BinaryFormat.h"

namespace engine::PackedPicture {
namespace {

/// A run begins with one byte: its kind in the upper two bits, and its length minus one in the others.
enum class Run { Spelt, Repeated, AsAbove };
constexpr size_t kLongestRun = 64;

/// Returns how many pixels, starting at `at`, are equal to the pixels `back` places before them.
size_t MatchLength(std::span<const Color32> pixels, size_t at, size_t back) {
    if (at < back) return 0;
    size_t end = at;
    while (end < std::min(pixels.size(), at + kLongestRun) && pixels[end] == pixels[end - back]) ++end;
    return end - at;
}

PixelRect ReadSize(zevrin::ByteReader& reader) {
    const PixelRect size{0, 0, reader.ReadInt32(), reader.ReadInt32()};
    if (size.IsEmpty() || std::max(size.width, size.height) > Bitmap::kMaxSide) {
        throw zevrin::InvalidDataError("a picture has no size, or too large a one");
    }
    return size;
}

Bitmap Unpack(std::span<const uint8_t> bytes) {
    zevrin::ByteReader reader(bytes);
    const PixelRect size = ReadSize(reader);
    Bitmap picture(size.width, size.height);
    const std::span<Color32> pixels = picture.Pixels();
    const auto width = size_t(size.width);
    for (size_t at = 0; at < pixels.size();) {
        const uint8_t head = reader.ReadByte();
        const auto run = Run(head / kLongestRun);
        const size_t length = head % kLongestRun + 1;
        if (length > pixels.size() - at) throw zevrin::InvalidDataError("a run leaves its picture");
        if (run == Run::Spelt) {
            std::memcpy(&pixels[at], reader.ReadBytes(int(length * sizeof(Color32))).data(), length * sizeof(Color32));
        } else if (run == Run::Repeated && at > 0) {
            std::fill_n(&pixels[at], length, Color32(pixels[at - 1]));
        } else if (run == Run::AsAbove && at >= width && length <= width) {
            std::copy_n(&pixels[at - width], length, &pixels[at]);
        } else {
            throw zevrin::InvalidDataError("a picture has a damaged run");
        }
        at += length;
    }
    return picture;
}

}  // namespace

std::vector<uint8_t> Pack(const Bitmap& picture) {
    BinaryFormat::Writer writer;
    writer.WriteInt32(picture.Width());
    writer.WriteInt32(picture.Height());
    std::vector<uint8_t> bytes = std::move(writer.bytes);
    const auto begin = [&](Run run, size_t length) {
        bytes.push_back(uint8_t(size_t(run) * kLongestRun + length - 1));
        return length;
    };

    const std::span<const Color32> pixels = picture.Pixels();
    const auto width = size_t(picture.Width());
    const auto repeated = [&](size_t at) { return MatchLength(pixels, at, 1); };
    const auto asAbove = [&](size_t at) { return std::min(MatchLength(pixels, at, width), width); };
    for (size_t at = 0; at < pixels.size();) {
        if (const size_t same = repeated(at), above = asAbove(at); same + above > 0) {
            at += same >= above ? begin(Run::Repeated, same) : begin(Run::AsAbove, above);
            continue;
        }
        size_t end = at + 1;
        while (end < std::min(pixels.size(), at + kLongestRun) && repeated(end) + asAbove(end) == 0) ++end;
        const auto* first = reinterpret_cast<const uint8_t*>(&pixels[at]);
        const size_t length = begin(Run::Spelt, end - at);
        bytes.insert(bytes.end(), first, first + length * sizeof(Color32));
        at = end;
    }
    return bytes;
}

PictureSource Open(std::vector<uint8_t> bytes) {
    zevrin::ByteReader reader(bytes);
    const PixelRect size = ReadSize(reader);
    return {size.width, size.height, [bytes = std::move(bytes)] { return Unpack(bytes); }};
}

}  // namespace engine::PackedPicture
