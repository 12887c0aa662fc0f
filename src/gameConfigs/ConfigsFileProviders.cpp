#include "gameConfigs/ConfigsFileProviders.h"

#include <algorithm>

#include "Zevrin.CoreModule/Paths.h"
#include "engine/assets/Resources.h"
#include "engine/system/Files.h"
#include "gameConfigs/AppConfig.h"

namespace tyrsk {
namespace {

using Bytes = std::vector<uint8_t>;

/// Returns the path of the file, or nothing when `folder` is empty or does not contain the file. `folder` may contain
/// backslashes.
std::optional<std::string> FindLooseFile(std::string folder, const std::string& fileName) {
    if (folder.empty()) return std::nullopt;
    std::ranges::replace(folder, '\\', '/');
    const std::string path = folder + "/" + fileName;
    if (!engine::Files::Exists(path)) return std::nullopt;
    return path;
}

}  // namespace

std::optional<std::string> ConfigsFileProviderForBin::GetJsonFile(const std::string& jsonFileName) {
    return TryGetFileText(jsonFileName + ".json");
}

std::optional<Bytes> ConfigsFileProviderForBin::TryGetHotFixScriptFileData(const std::string& fileName) {
    return impl.TryGetFileBytes(fileName);
}

std::optional<std::string> ConfigsFileProviderForBin::TryGetFileText(const std::string& fileName) {
    return impl.TryGetFileText(fileName);
}

std::optional<std::string> ConfigsFileProviderForPC::GetJsonFile(const std::string& jsonFileName) {
    return TryGetFileText(jsonFileName + ".json");
}

std::optional<Bytes> ConfigsFileProviderForPC::TryGetHotFixScriptFileData(const std::string& fileName) {
    const auto path = FindLooseFile(AppConfig::Instance().HotFixPath, fileName);
    if (!path) return std::nullopt;
    return engine::Files::ReadAllBytes(*path);
}

std::optional<std::string> ConfigsFileProviderForPC::TryGetFileText(const std::string& fileName) {
    const auto path = FindLooseFile(AppConfig::Instance().ConfigsPath, fileName);
    if (!path) return std::nullopt;
    return engine::Files::ReadAllText(*path);
}

std::optional<std::string> ConfigsFileProviderForResources::GetJsonFile(const std::string& jsonFileName) {
    return TryGetFileText(jsonFileName);
}

std::optional<Bytes> ConfigsFileProviderForResources::TryGetHotFixScriptFileData(const std::string& fileName) {
    std::string name = fileName;
    std::ranges::replace(name, '.', '_');
    const auto asset = engine::Resources::Load<engine::TextAsset>("hotCode/" + name);
    if (!asset) return std::nullopt;
    return Bytes(asset->text.begin(), asset->text.end());
}

std::optional<std::string> ConfigsFileProviderForResources::TryGetFileText(const std::string& fileName) {
    const auto asset = engine::Resources::Load<engine::TextAsset>("configs/" + zevrin::Paths::Stem(fileName));
    if (!asset) return std::nullopt;
    return asset->text;
}

}  // namespace tyrsk
