/// The three sources of configuration files.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "gameConfigs/ConfigFileUnpack.h"
#include "gameConfigs/ConfigsLoader.h"

namespace tyrsk {

/// Reads a downloaded pack. The constructor loads the whole pack into memory.
class ConfigsFileProviderForBin final : public ConfigsLoader::FileProvider {
public:
    explicit ConfigsFileProviderForBin(const std::string& packPath) : impl(packPath) {}

    std::optional<std::string> GetJsonFile(const std::string& jsonFileName) override;
    std::optional<std::vector<uint8_t>> TryGetHotFixScriptFileData(const std::string& fileName) override;
    std::optional<std::string> TryGetFileText(const std::string& fileName) override;

private:
    ConfigFileUnpack impl;
};

/// Reads single files from the development folders AppConfig::ConfigsPath and AppConfig::HotFixPath.
class ConfigsFileProviderForPC final : public ConfigsLoader::FileProvider {
public:
    std::optional<std::string> GetJsonFile(const std::string& jsonFileName) override;
    std::optional<std::vector<uint8_t>> TryGetHotFixScriptFileData(const std::string& fileName) override;
    std::optional<std::string> TryGetFileText(const std::string& fileName) override;
};

/// Reads the resources that are built into the client, below "configs/" and "hotCode/".
class ConfigsFileProviderForResources final : public ConfigsLoader::FileProvider {
public:
    std::optional<std::string> GetJsonFile(const std::string& jsonFileName) override;
    std::optional<std::vector<uint8_t>> TryGetHotFixScriptFileData(const std::string& fileName) override;
    std::optional<std::string> TryGetFileText(const std::string& fileName) override;
};

}  // namespace tyrsk
