#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "gameConfigs/JsonFileProvider.h"

namespace tyrsk {

/// Chooses the source of all configuration and loads everything from it.
class ConfigsLoader : public zevrin::Singleton<ConfigsLoader> {
public:
    /// A source. File names are given with their extension; a file that is not there gives nothing.
    class FileProvider : public config::JsonFileProvider {
    public:
        virtual std::optional<std::vector<uint8_t>> TryGetHotFixScriptFileData(const std::string& fileName) = 0;
        virtual std::optional<std::string> TryGetFileText(const std::string& fileName) = 0;
    };

    /// The preference that holds the index of the chosen configuration set.
    static constexpr char kConfigModeKey[] = "KConfigMode";

    /// Chooses set `idx`, or set 0 when there is no such set. The source is the set's pack; without one it is the
    /// development folder on Windows and the built-in resources elsewhere, and the two lists are not kept. Throws when
    /// the pack cannot be read, and the source stays.
    void Init(int32_t idx, const std::vector<std::string>& configBinFiles,
              const std::vector<std::string>& configBinMD5);

    /// Changes the index alone.
    void SetMode(int32_t idx) { setIndex = idx; }

    /// Switches to the pack of set `idx`, if it has one, and loads everything again.
    void ReloadConfig(int32_t idx);

    /// Loads every file in a fixed order. A malformed one throws FormatError, naming it: the steps before it keep their
    /// new content and those after it their old.
    void LoadAllConfigs();

    /// Null until Init.
    FileProvider* fileProvider() const { return source.get(); }
    void SetFileProvider(std::unique_ptr<FileProvider> provider) { source = std::move(provider); }

    int32_t configIdx() const { return setIndex; }
    /// The path and the checksum of each set's pack; blank where a set has none.
    const std::vector<std::string>& configBinFiles() const { return packPaths; }
    const std::vector<std::string>& configBinMD5() const { return packChecksums; }

private:
    static constexpr size_t kDefaultSetCount = 3;

    std::unique_ptr<FileProvider> source;
    std::vector<std::string> packPaths = std::vector<std::string>(kDefaultSetCount);
    std::vector<std::string> packChecksums = std::vector<std::string>(kDefaultSetCount);
    int32_t setIndex = 0;
};

/// The files of a configuration load whose owners live in the layers above.
enum class ConfigFile {
    CacheRules,            // "ABOCRCFG"
    NonessentialArchives,  // "ABNONESSENTIAL.txt"
    DefaultPlayerSetting,  // "DefaultPlayerSetting"
    ChatFilter,            // "textFilter.txt"
};

/// Names the owner of such a file, from a static object beside that owner. It is not called when the source lacks the
/// file.
///
///     const ConfigFileReceiver kReceiver(ConfigFile::ChatFilter, [](std::string_view text) { ... });
class ConfigFileReceiver {
public:
    using Receive = void (*)(std::string_view text);

    ConfigFileReceiver(ConfigFile file, Receive receive);
};

}  // namespace tyrsk
