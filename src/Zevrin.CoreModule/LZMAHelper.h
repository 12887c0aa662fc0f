#pragma once

#include <cstdint>
#include <iosfwd>
#include <span>
#include <string>
#include <vector>

namespace zevrin {

/// Reads and writes LZMA blobs. A blob has five bytes of coder properties, the uncompressed length as a little-endian
/// int32, and the compressed data.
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
    /// The largest uncompressed length of a blob.
    static constexpr int32_t kMaxLength = 256 << 20;

    /// Returns the uncompressed content of a blob. Throws `InvalidDataError` when the blob is incomplete, corrupted or
    /// too large.
    static std::vector<uint8_t> Decompress(std::span<const uint8_t> data);

    /// Decompresses the blob at the start of `input`, appends its content to `output` and returns the content's length.
    /// `input` then begins after the blob. An error leaves both unchanged.
    static int32_t Decompress(std::span<const uint8_t>& input, std::vector<uint8_t>& output);

    /// Throws `ArgumentError` when `data` is longer than `kMaxLength`.
    static std::vector<uint8_t> Compress(std::span<const uint8_t> data);

    // The following functions also throw `IOError`. They write an output file only after the whole content is computed.

    /// Compresses the rest of `input` into one blob.
    static void Compress(std::istream& input, std::ostream& output);
    static void CompressFile(const std::string& inFile, const std::string& outFile);
    static void DecompressFile(const std::string& inFile, const std::string& outFile);
    static void DecompressToFile(std::span<const uint8_t> data, const std::string& outFile);
};

}  // namespace zevrin
