#pragma once

#include <cstdio>
#include <string>
#include <system_error>

#include "engine/system/Files.h"

/// What Files needs from the operating system. Relative paths start from the process's own working folder. A function
/// that returns a stream or a bool leaves the reason for a failure in `errno`.
namespace engine::NativeFiles {

/// Returns the absolute path without "." and "..".
std::string Absolute(const std::string& path);
Files::Stream Open(const std::string& path, const char* mode);
/// Opens a new file for writing. Fails when the file exists.
Files::Stream Create(const std::string& path, Files::Access access);
/// Waits until the file's content is on the disk.
bool Flush(std::FILE* file);
/// Replaces `to` if it exists.
std::error_code Rename(const std::string& from, const std::string& to);
/// Removes a file, or a folder with its content. It is no error when `path` does not exist.
std::error_code Remove(const std::string& path);
/// Whether the disk, or the user's share of it, is full.
bool IsFull(const std::error_code& error);

}  // namespace engine::NativeFiles
