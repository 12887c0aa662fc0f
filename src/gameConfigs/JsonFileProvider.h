#pragma once

#include <optional>
#include <string>

namespace config {

/// Where tables get their files from.
class JsonFileProvider {
public:
    virtual ~JsonFileProvider() = default;

    /// The text of the JSON file of that name (given without extension), or nothing when there is no such file.
    virtual std::optional<std::string> GetJsonFile(const std::string& jsonFileName) = 0;
};

}  // namespace config
