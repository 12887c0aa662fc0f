#pragma once

#include <map>
#include <string>
#include <string_view>

namespace engine {

/// Converts the line numbers of a script that consists of several joined files to the lines of these files.
class SourceMap {
public:
    SourceMap() = default;
    /// `symbols` has a line "first-line path" for each file. Other lines are ignored.
    SourceMap(const std::string& scriptName, std::string_view symbols);

    /// Replaces each "script:line" by "path:line".
    std::string Translate(std::string message) const;

private:
    std::string prefix;
    std::map<int, std::string, std::greater<>> files;  // by first line
};

}  // namespace engine
