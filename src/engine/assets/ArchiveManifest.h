#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

namespace engine {

/// The list of all archives. Names the file of each archive, and the archives that it depends on.
struct ArchiveManifest {
    struct Record {
        std::string hash;                       ///< MD5 of the file as 32 hexadecimal digits, also the file's name
        std::vector<std::string> dependencies;  ///< direct and indirect
    };

    std::map<std::string, Record, std::less<>> archives;

    /// Returns whether a file begins like a manifest, without reading the rest.
    static bool IsManifest(const std::string& path);
    /// Reads a manifest file. Throws InvalidDataError when it is damaged, when a name or hash is malformed, or when a
    /// dependency is not listed.
    static ArchiveManifest FromBytes(std::span<const uint8_t> bytes);
    /// Like FromBytes, but reads a file. Throws IOError when the file cannot be read.
    static ArchiveManifest Open(const std::string& path);
    std::vector<uint8_t> ToBytes() const;
};

}  // namespace engine
