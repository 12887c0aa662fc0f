#pragma once

#include <cstdint>
#include <iosfwd>
#include <span>
#include <string>
#include <vector>

namespace zevrin {

/// Reads and writes LZMA blobs: five bytes of coder properties, the uncompressed length as a little-endian int32,
/// then the coded data.
class LZMAHelper {
public:
    enum LZMADictionarySize : uint32_t {
        Dict256KiB = 256 << 10,
        Dict512KiB = 512 << 10,
        Dict1MiB = 1 << 20,
        Dict2MiB = 2 << 20,
        Dict4MiB = 4 << 20,
    };

    static constexpr size_t kHeaderSize = 9;
    /// The longest content that a blob may declare.
    static constexpr int32_t kMaxLength = 256 << 20;

    /// The content of a blob. Throws `InvalidDataError` for one that is cut short, corrupt or declares too much.
    static std::vector<uint8_t> Decompress(std::span<const uint8_t> data);

    /// Appends the content of the blob at the start of `input` to `output`, moves `input` behind that blob and
    /// returns the content's length. After an error both are as they were.
    static int32_t Decompress(std::span<const uint8_t>& input, std::vector<uint8_t>& output);

    /// Throws `ArgumentError` for more than `kMaxLength` bytes.
    static std::vector<uint8_t> Compress(std::span<const uint8_t> data);

    // These throw `IOError` too. An output file is replaced, but not before its content is known.

    /// The rest of `input`, as one blob.
    static void Compress(std::istream& input, std::ostream& output);
    static void CompressFile(const std::string& inFile, const std::string& outFile);
    static void DecompressFile(const std::string& inFile, const std::string& outFile);
    static void DecompressToFile(std::span<const uint8_t> data, const std::string& outFile);
};

}  // namespace zevrin
