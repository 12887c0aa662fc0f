#include "pack/IconFile.h"

#include "engine/render/Bitmap.h"

namespace pack {

using Bytes = std::vector<uint8_t>;

namespace {

void WriteNumber(Bytes& bytes, size_t value, int size) {
    for (int i = 0; i < size; ++i) bytes.push_back(static_cast<uint8_t>(value >> 8 * i));
}

}  // namespace

Bytes MakeIconFile(std::string_view svg) {
    constexpr int kSizes[] = {16, 20, 24, 32, 40, 48, 64, 256};
    constexpr size_t kHeaderBytes = 6, kEntryBytes = 16;

    const float side = static_cast<float>(engine::Bitmap::FromSvg(svg).Width());
    Bytes header, pictures;
    WriteNumber(header, 0, 2);
    WriteNumber(header, 1, 2);  // icons, not cursors
    WriteNumber(header, std::size(kSizes), 2);
    for (const int size : kSizes) {
        const Bytes png = engine::Bitmap::FromSvg(svg, static_cast<float>(size) / side).ToPng();
        WriteNumber(header, size, 1);  // the width; 0 stands for 256
        WriteNumber(header, size, 1);
        WriteNumber(header, 0, 2);   // no palette
        WriteNumber(header, 1, 2);   // colour planes
        WriteNumber(header, 32, 2);  // bits per pixel
        WriteNumber(header, png.size(), 4);
        WriteNumber(header, kHeaderBytes + kEntryBytes * std::size(kSizes) + pictures.size(), 4);
        pictures.insert(pictures.end(), png.begin(), png.end());
    }
    header.insert(header.end(), pictures.begin(), pictures.end());
    return header;
}

}  // namespace pack
