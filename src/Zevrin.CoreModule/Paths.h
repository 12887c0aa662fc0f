#pragma once

#include <filesystem>
#include <string>
#include <string_view>

/// A path is UTF-8 text with "/" between its parts, on every system.
namespace zevrin::Paths {

/// "a/b.txt" -> "a"; "" when there is no folder.
std::string Parent(std::string_view path);
/// "a/b.txt" -> "b.txt"
std::string Name(std::string_view path);
/// "a/b.txt" -> "b"
std::string Stem(std::string_view path);
/// "a/b.txt" -> ".txt"
std::string Extension(std::string_view path);
bool IsAbsolute(std::string_view path);

/// For the functions of the system and of the standard library. Never give them a text: Windows would misread all its
/// characters that are not ASCII. scripts/check-systems finds such calls.
std::filesystem::path ToNative(std::string_view path);
std::string FromNative(const std::filesystem::path& path);

}  // namespace zevrin::Paths
