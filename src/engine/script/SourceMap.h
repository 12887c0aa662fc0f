#pragma once

#include <map>
#include <string>
#include <string_view>

namespace engine {

/// Leads from the lines of a script that is several files joined back to those files.
class SourceMap {
public:
    SourceMap() = default;
    /// `symbols` has a line "first-line path" for each file. What is not of that form is ignored.
    SourceMap(const std::string& scriptName, std::string_view symbols);

    /// Replaces each "script:line" by "path:line".
    std::string Translate(std::string message) const;

private:
    std::string prefix_;
    std::map<int, std::string, std::greater<>> files_;  // by first line
};

}  // namespace engine
