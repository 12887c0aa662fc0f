#pragma once

#include <optional>
#include <string>

namespace config {

/// A source of table files.
class JsonFileProvider {
public:
    virtual ~JsonFileProvider() = default;

    /// Returns the text of a JSON file, or nothing when it does not exist. `jsonFileName` has no extension.
    virtual std::optional<std::string> GetJsonFile(const std::string& jsonFileName) = 0;
};

}  // namespace config
