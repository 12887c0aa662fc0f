/// The three sources of configuration.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "gameConfigs/ConfigFileUnpack.h"
#include "gameConfigs/ConfigsLoader.h"

namespace tyrsk {

/// A downloaded pack, which is read whole on construction.
class ConfigsFileProviderForBin final : public ConfigsLoader::FileProvider {
public:
    explicit ConfigsFileProviderForBin(const std::string& packPath) : impl(packPath) {}

    std::optional<std::string> GetJsonFile(const std::string& jsonFileName) override;
    std::optional<std::vector<uint8_t>> TryGetHotFixScriptFileData(const std::string& fileName) override;
    std::optional<std::string> TryGetFileText(const std::string& fileName) override;

private:
    ConfigFileUnpack impl;
};

/// Loose files in the folders AppConfig::ConfigsPath and AppConfig::HotFixPath.
class ConfigsFileProviderForPC final : public ConfigsLoader::FileProvider {
public:
    std::optional<std::string> GetJsonFile(const std::string& jsonFileName) override;
    std::optional<std::vector<uint8_t>> TryGetHotFixScriptFileData(const std::string& fileName) override;
    std::optional<std::string> TryGetFileText(const std::string& fileName) override;
};

/// The built-in resources under "configs/" and "hotCode/".
class ConfigsFileProviderForResources final : public ConfigsLoader::FileProvider {
public:
    std::optional<std::string> GetJsonFile(const std::string& jsonFileName) override;
    std::optional<std::vector<uint8_t>> TryGetHotFixScriptFileData(const std::string& fileName) override;
    std::optional<std::string> TryGetFileText(const std::string& fileName) override;
};

}  // namespace tyrsk
