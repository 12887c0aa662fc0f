// The client ignores unknown keys and files, so these tests look for typing errors in the content.

#include <gtest/gtest.h>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Paths.h"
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

using engine::Files;
using zevrin::UnknownKeys;

/// Checks a JSON file that becomes part of the configuration file `name`.
void Check(const std::string& name, const std::string& json) {
    // Rejecting unknown keys turns a misspelt field into an error. GAMECFG and AppConfig are
    // parsed into temporary objects, while a table stores the records it accepts.
    if (name == "GAMECFG") {
        zevrin::JsonHelper::Parse<GAMECFG>(json, UnknownKeys::Reject);
    } else if (name.starts_with("appConfig")) {
        zevrin::JsonHelper::Parse<AppConfig>(json, UnknownKeys::Reject);
    } else if (config::Table* table = config::TableOfFile(name)) {
        table->AddConfigsByJson(json, UnknownKeys::Reject);
    } else if (name != "ABOCRCFG" && name != "DefaultPlayerSetting") {
        // The two names excluded above pass without a look at their content. Any other name
        // without a table is an error, which also catches misspelt file names.
        throw zevrin::FormatError("nothing loads a file named " + name);
    }
}

/// Returns "ItemTmpl" for ItemTmpl.json, ItemTmpl/bag.json and set1/ItemTmpl.json.
std::string ConfigName(std::string_view path) {
    // Each prefix is removed at most once and in this order, so set1/sandbox/ItemTmpl.json loses
    // both folders.
    for (const std::string_view folder : {"set1/", "set2/", "sandbox/"}) {
        if (path.starts_with(folder)) path.remove_prefix(folder.size());
    }
    // For ItemTmpl/bag.json the folder names the table, so the part before the slash is used.
    // Without a slash, find returns npos and the whole name is kept, and Stem removes its
    // extension.
    return zevrin::Paths::Stem(path.substr(0, path.find('/')));
}

TEST(Content, EveryTableFileHasOnlyKnownFields) {
    const std::string root = support::SourcePath("content/tables/");
    int checked = 0;
    for (const std::string& path : Files::ListBelow(root)) {
        if (!path.ends_with(".json")) continue;
        EXPECT_NO_THROW(Check(ConfigName(path), Files::ReadAllText(root + path))) << path;
        ++checked;
    }
    // Without this count the test would also pass if the folder held no JSON files.
    EXPECT_GT(checked, 0);
}

TEST(Content, EveryApplicationConfigurationHasOnlyKnownFields) {
    const std::string root = support::SourcePath("content/");
    for (const std::string& path : Files::ListBelow(root)) {
        const std::string name = zevrin::Paths::Stem(path);
        // The walk covers everything below content, so the name alone decides which files are
        // parsed.
        if (!name.starts_with("appConfig")) continue;
        EXPECT_NO_THROW(Check(name, Files::ReadAllText(root + path))) << path;
    }
}

TEST(Content, TheBuiltInConfigurationLoadsCompletely) {
    engine::Platform::Instance().kind = engine::PlatformKind::Android;
    // With no packs given, Android takes the built-in resources, so this loads the real content.
    ConfigsLoader::Instance().Init(0, {}, {});
    ConfigsLoader::Instance().LoadAllConfigs();

    EXPECT_FALSE(GAMECFG::Instance().AbilityRate.empty());
    EXPECT_TRUE(StringConfig::Contains("OK"));
    EXPECT_NE(StringConfig::RandomLoadingTip(), "");
}

// Shows that the checks above can fail: a field that records lack, a key in the wrong spelling and
// a file name without a table are each refused.
TEST(Content, TheCheckFindsUnknownFields) {
    EXPECT_THROW(Check("ItemTmpl_EquipTmpl", R"({"data":[{"id":1,"weight":2}]})"), zevrin::FormatError);
    EXPECT_THROW(Check("GAMECFG", R"({"tradeTax":1})"), zevrin::FormatError);
    EXPECT_THROW(Check("Items", R"({"data":[]})"), zevrin::FormatError);
}

}  // namespace
}  // namespace tyrsk
