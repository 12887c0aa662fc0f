#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Buffers.h"

namespace engine {

/// Whole files and folders. A failure throws IOError, which names the path. Relative paths start from
/// Platform::workingFolder.
class Files {
public:
    enum class Access { Everyone, OwnerOnly };

    static std::string Resolve(const std::string& path);

    /// True for a file, not for a folder.
    static bool Exists(const std::string& path);
    static bool FolderExists(const std::string& path);
    static int64_t Size(const std::string& path);
    /// The names of the files directly in a folder, sorted; none when the folder is missing.
    static std::vector<std::string> List(const std::string& folder);

    static std::vector<uint8_t> ReadAllBytes(const std::string& path);
    static std::string ReadAllText(const std::string& path);

    /// Makes missing folders, writes aside and renames: a reader, or a crash, finds the old content or the new.
    static void WriteAllBytes(const std::string& path, zevrin::ConstSegment bytes, Access access = Access::Everyone);
    static void WriteAllText(const std::string& path, std::string_view text, Access access = Access::Everyone);

    /// The text of the IOError for a system call that has just failed to write to `path`.
    static std::string WhyNotWritten(const std::string& path);

    /// With its parents; nothing when it exists.
    static void CreateFolder(const std::string& path);
    /// Replaces `to` when it exists. The content is on the disk before it has the new name.
    static void Move(const std::string& from, const std::string& to);
    /// A file, or a folder with all its content; nothing when it is missing.
    static void Remove(const std::string& path);
};

}  // namespace engine
