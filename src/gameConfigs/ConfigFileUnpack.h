/// The format of configuration packs and engine-code packages, little-endian:
///
///     int16 header end | { int16 name length, UTF-8 name, int32 blob length }... | the LZMA blobs in the same order
///
/// Bytes after the last blob, such as a signature, are ignored.
#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace tyrsk {

/// The file in an engine-code package that contains the package's version.
inline constexpr char kVersionFile[] = "version";

/// Reads a pack that is held in memory, and decompresses an entry each time it is requested. Throws FormatError with
/// the names of the pack and the entry when the data is corrupted.
class ConfigFileUnpack {
public:
    explicit ConfigFileUnpack(const std::string& filePath);
    explicit ConfigFileUnpack(std::vector<uint8_t> fileData, std::string name = "pack");

    /// Returns nothing when no entry has exactly this name. If two entries have the same name, returns the later one.
    std::optional<std::string> TryGetFileText(const std::string& fileName) const;
    std::optional<std::vector<uint8_t>> TryGetFileBytes(const std::string& fileName) const;

    /// Returns the names in the order of the header, without duplicates.
    const std::vector<std::string>& GetFileList() const { return fileNames; }

private:
    void ReadHeader();

    struct Range {
        size_t start;
        size_t length;
    };

    std::string packName;
    std::vector<uint8_t> binData;
    std::unordered_map<std::string, Range> filesData;
    std::vector<std::string> fileNames;
};

}  // namespace tyrsk
