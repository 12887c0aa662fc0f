#pragma once

#include <string>
#include <string_view>

/// Where the process writes its log. On Linux, this is the terminal that started the program. On Windows, it is a file,
/// because there a program with a window has no terminal.
namespace engine::LogOutput {

/// Starts the log with a line that names the program and its version. On Windows, the log is the file NAME.log in
/// `folder`, and the line also names the version of Windows. If the file grows too large, the process continues in a
/// new one and keeps the previous one. Processes that run at the same time have different files.
///
/// If the process crashes later, the log gets a stack trace.
void Open(const std::string& folder, const std::string& name, const std::string& version);
/// Returns the path of the log file, or an empty text if there is none.
std::string Path();
/// Writes `line` and a line end. Thread-safe.
void WriteLine(std::string_view line);

}  // namespace engine::LogOutput
