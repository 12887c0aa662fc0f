/*
 * Stands in for the loader's file sources, so that tests choose the content and see the requests.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "gameConfigs/ConfigsLoader.h"

namespace tyrsk {

/// A source of configuration files in memory. Records which files were requested.
struct MemoryProvider : ConfigsLoader::FileProvider {
    std::map<std::string, std::string> files;
    std::vector<std::string> asked;

    std::optional<std::string> TryGetFileText(const std::string& fileName) override {
        // Recorded before the lookup, so requests for absent files count too.
        asked.push_back(fileName);
        if (!files.contains(fileName)) return std::nullopt;
        return files[fileName];
    }
    // Goes through TryGetFileText, so the request is recorded with its extension.
    std::optional<std::string> GetJsonFile(const std::string& name) override { return TryGetFileText(name + ".json"); }
    std::optional<std::vector<uint8_t>> TryGetHotFixScriptFileData(const std::string&) override { return std::nullopt; }
};

}  // namespace tyrsk
