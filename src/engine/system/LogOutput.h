#pragma once

#include <string>
#include <string_view>

/// Where the process writes its log. On Linux, this is the terminal that started the program. On Windows, it is a file,
/// because there a program with a window has no terminal.
namespace engine::LogOutput {

/// Starts a log file in `folder`, if this system needs one. If a log file grows too large, the client continues in a
/// new one and keeps the previous one. If the process crashes, the file gets a stack trace. Clients that run at the
/// same time have different files.
void Open(const std::string& folder);
/// Returns the path of the log file, or an empty text if there is none.
std::string Path();
/// Writes `line` and a line end. Thread-safe.
void WriteLine(std::string_view line);

}  // namespace engine::LogOutput
