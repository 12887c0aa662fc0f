#pragma once

#include <cstdint>
#include <cstdio>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Buffers.h"

namespace engine {

/// Functions for whole files and folders. When one fails, it throws an IOError that names the path. Relative paths
/// start from Platform::workingFolder.
class Files {
public:
    enum class Access { Everyone, OwnerOnly };

    static std::string Resolve(const std::string& path);
    /// Returns the absolute path without "." and "..".
    static std::string Absolute(const std::string& path);

    /// True for a file, not for a folder.
    static bool Exists(const std::string& path);
    static bool FolderExists(const std::string& path);
    static int64_t Size(const std::string& path);
    /// Returns the seconds since the file was last written.
    static double Age(const std::string& path);
    /// Returns the sorted names of the files directly in a folder, or none when the folder does not exist.
    static std::vector<std::string> List(const std::string& folder);
    /// Returns the sorted paths of all files below a folder, relative to it. Throws std::filesystem::filesystem_error
    /// when the folder is missing or cannot be read.
    static std::vector<std::string> ListBelow(const std::string& folder);
    /// Returns the sorted names of the folders directly in a folder, or none when it does not exist.
    static std::vector<std::string> ListFolders(const std::string& folder);

    using Stream = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;
    /// Opens a file like std::fopen, but does not support appending. Other clients may rename, replace or remove the
    /// file while it is open. When this fails, the stream is null and `errno` has the reason.
    static Stream Open(const std::string& path, const char* mode);

    static std::vector<uint8_t> ReadAllBytes(const std::string& path);
    static std::string ReadAllText(const std::string& path);

    /// Creates missing folders. Writes a temporary file and renames it, so that readers find the old or the new
    /// content, even after a crash.
    static void WriteAllBytes(const std::string& path, zevrin::ConstSegment bytes, Access access = Access::Everyone);
    static void WriteAllText(const std::string& path, std::string_view text, Access access = Access::Everyone);

    /// Returns the message for a system call that has just failed to write to `path`.
    static std::string WhyNotWritten(const std::string& path);

    /// Also creates the parent folders. Does nothing when the folder exists.
    static void CreateFolder(const std::string& path);
    /// Replaces `to` if it exists. Makes sure that the content is on the disk before the file gets its new name.
    static void Move(const std::string& from, const std::string& to);
    /// Removes a file, or a folder with its content. Does nothing when `path` does not exist.
    static void Remove(const std::string& path);
};

}  // namespace engine
