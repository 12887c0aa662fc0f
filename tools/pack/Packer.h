#pragma once

#include <string>
#include <vector>

namespace pack {

// What the output folder holds; docs/content.md says more.
inline constexpr char kServerFolder[] = "server";    ///< the root of the update server
inline constexpr char kPackageFolder[] = "package";  ///< a Platform::assetFolder with every archive
inline constexpr char kMinimalFolder[] = "minimal";  ///< one with the built-in resources alone
inline constexpr char kConfigsFolder[] = "configs";  ///< set 0 as loose files, for ConfigsPath and HotFixPath
inline constexpr char kPublicKeyFile[] = "public.key";

struct PackOptions {
    std::string contentFolder;
    std::string outputFolder;
    /// The private signing key, which is made when the file is missing.
    std::string keyFile;
    /// Folders with the packer's own sources. A change in them discards what earlier runs have kept.
    std::vector<std::string> toolFolders;
};

struct PackResult {
    /// Each as "file:line: message". With any, the output is left as it was.
    std::vector<std::string> errors;
    int madeCount = 0;     ///< source files, atlases and packs that were not in the cache
    int writtenCount = 0;  ///< output files that changed
};

/// Turns the content folder into what the client loads. The same content and key always give the same bytes. Throws
/// when a file cannot be read or written.
PackResult Pack(const PackOptions& options);

}  // namespace pack
