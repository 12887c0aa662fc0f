// The client ignores unknown keys and files, so these tests look for typing errors in the content.

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "gameConfigs/AppConfig.h"
#include "gameConfigs/ConfigsLoader.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/Table.h"
#include "gameConfigs/TableList.h"
#include "support/core/TestPaths.h"

namespace tyrsk {
namespace {

namespace fs = std::filesystem;
using zevrin::UnknownKeys;

config::Table* TableOfFile(const std::string& name) {
    for (const auto& tables : {config::StartupTables(), config::OnDemandTables()}) {
        for (config::Table* table : tables) {
            const auto files = table->GetSchema().files;
            if (std::ranges::find(files, name) != files.end()) return table;
        }
    }
    return nullptr;
}

/// Checks a JSON file that becomes part of the configuration file `name`.
void Check(const std::string& name, const std::string& json) {
    if (name == "GAMECFG") {
        zevrin::JsonHelper::Parse<GAMECFG>(json, UnknownKeys::Reject);
    } else if (name.starts_with("appConfig")) {
        zevrin::JsonHelper::Parse<AppConfig>(json, UnknownKeys::Reject);
    } else if (config::Table* table = TableOfFile(name)) {
        table->AddConfigsByJson(json, UnknownKeys::Reject);
    } else if (name != "ABOCRCFG" && name != "DefaultPlayerSetting") {
        throw zevrin::FormatError("nothing loads a file named " + name);
    }
}

/// Returns "ItemTmpl" for ItemTmpl.json, ItemTmpl/bag.json and set1/ItemTmpl.json.
std::string ConfigName(const fs::path& relative) {
    auto part = relative.begin();
    if (*part == "set1" || *part == "set2") ++part;
    return part->stem();
}

TEST(Content, EveryTableFileHasOnlyKnownFields) {
    const fs::path root = support::SourcePath("content/tables");
    int checked = 0;
    for (const auto& entry : fs::recursive_directory_iterator(root)) {
        if (entry.path().extension() != ".json") continue;
        const fs::path relative = entry.path().lexically_relative(root);
        EXPECT_NO_THROW(Check(ConfigName(relative), engine::Files::ReadAllText(entry.path()))) << relative;
        ++checked;
    }
    EXPECT_GT(checked, 0);
}

TEST(Content, EveryApplicationConfigurationHasOnlyKnownFields) {
    for (const auto& entry : fs::recursive_directory_iterator(support::SourcePath("content"))) {
        const std::string name = entry.path().stem();
        if (!name.starts_with("appConfig")) continue;
        EXPECT_NO_THROW(Check(name, engine::Files::ReadAllText(entry.path()))) << entry.path();
    }
}

TEST(Content, TheBuiltInConfigurationLoadsCompletely) {
    engine::Platform::Instance().kind = engine::PlatformKind::Android;
    ConfigsLoader::Instance().Init(0, {}, {});
    ConfigsLoader::Instance().LoadAllConfigs();

    EXPECT_FALSE(GAMECFG::Instance().AbilityRate.empty());
    EXPECT_TRUE(StringConfig::Contains("OK"));
    EXPECT_NE(StringConfig::RandomLoadingTip(), "");
}

TEST(Content, TheCheckFindsUnknownFields) {
    EXPECT_THROW(Check("ItemTmpl_EquipTmpl", R"({"data":[{"id":1,"weight":2}]})"), zevrin::FormatError);
    EXPECT_THROW(Check("GAMECFG", R"({"tradeTax":1})"), zevrin::FormatError);
    EXPECT_THROW(Check("Items", R"({"data":[]})"), zevrin::FormatError);
}

}  // namespace
}  // namespace tyrsk
