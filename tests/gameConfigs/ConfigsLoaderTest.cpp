/*
 * Follows a configuration load from the choice of a source to the places where the content ends
 * up. Init or ReloadConfig picks a provider: the pack of the chosen set, the built-in resources on
 * phones, or the development folders on Windows. LoadAllConfigs then requests files from that
 * provider and fills GAMECFG, StringConfig, the tables and the registered receivers. Tests that
 * need exact control over the content put a MemoryProvider in place of the chosen one.
 */
#include "gameConfigs/ConfigsLoader.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "BuiltIn.h"
#include "MemoryProvider.h"
#include "Zevrin.CoreModule/Errors.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "gameConfigs/AppConfig.h"
#include "gameConfigs/ConfigFilePack.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "support/core/Tables.h"
#include "support/core/TestPaths.h"

namespace tyrsk {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

struct ReceivedFilters : zevrin::Singleton<ReceivedFilters> {
    std::vector<std::string> texts;
};

// Constructing this object registers the callback for the chat filter. It looks up the singleton
// only when a text arrives, so the text goes to the runtime that is current then.
const ConfigFileReceiver kFilterReceiver(ConfigFile::ChatFilter, [](std::string_view text) {
    ReceivedFilters::Instance().texts.emplace_back(text);
});

class ConfigsLoaderTest : public testing::Test {
protected:
    /// Writes a configuration pack that tests recognise by its trade tax, and returns its path.
    std::string PackWithTax(int tax) {
        const std::string path = folder / zevrin::Format("tax{0}.bin", tax);
        // Format turns doubled braces into single ones, so a tax of 10 gives {"trade_tax":10}.
        Files::WriteAllBytes(path, WriteConfigPack({{"GAMECFG.json", zevrin::Format(R"({{"trade_tax":{0}}})", tax)}}));
        return path;
    }

    // The loader owns the provider. The returned reference is valid until the loader gets another
    // one, so call this again for each new source.
    MemoryProvider& UseMemory() {
        loader.SetFileProvider(std::make_unique<MemoryProvider>());
        return static_cast<MemoryProvider&>(*loader.fileProvider());
    }

    support::TempFolder folder;
    ConfigsLoader& loader = ConfigsLoader::Instance();
    GAMECFG& cfg = GAMECFG::Instance();
};

TEST_F(ConfigsLoaderTest, ASwitchLoadsThePackOfTheSetOrKeepsTheConfiguration) {
    loader.Init(1, {PackWithTax(10), PackWithTax(11), " ", folder / "gone.bin"}, {"a", "b", "", "d"});
    loader.LoadAllConfigs();
    EXPECT_EQ(cfg.trade_tax, 11);
    EXPECT_EQ(loader.configBinMD5()[0], "a");

    loader.ReloadConfig(0);
    EXPECT_EQ(cfg.trade_tax, 10);

    EXPECT_THAT([&] { loader.ReloadConfig(3); }, ThrowsMessage<zevrin::IOError>(HasSubstr("gone.bin")));
    // Clearing the value shows that the next call really loads again. Set 2 has a blank path, so
    // the loader reads the pack it already has, which is still that of set 0 because the switch to
    // set 3 failed.
    cfg.trade_tax = 0;
    loader.ReloadConfig(2);
    EXPECT_EQ(loader.configIdx(), 2);
    EXPECT_EQ(cfg.trade_tax, 10);
}

TEST_F(ConfigsLoaderTest, AnUnknownSetMeansSetZero) {
    // One index lies below the range and the other just past the last of the two sets.
    for (const int32_t idx : {-1, 2}) {
        loader.Init(idx, {PackWithTax(10), PackWithTax(11)}, {"a", "b"});
        loader.LoadAllConfigs();
        EXPECT_EQ(loader.configIdx(), 0);
        EXPECT_EQ(cfg.trade_tax, 10);

        // Leaves set 0 first. Otherwise the value 10 would not show that the unknown index led
        // back to it.
        loader.ReloadConfig(1);
        loader.ReloadConfig(idx);
        EXPECT_EQ(cfg.trade_tax, 10);
    }
}

TEST_F(ConfigsLoaderTest, WithoutAPackPhonesUseTheBuiltInResources) {
    Platform::Instance().kind = PlatformKind::IOS;
    // Three texts compete here. The platform's text beats the general one for "early", and the
    // later load of configs/textConfig replaces "late" but leaves "early" alone.
    UseBuiltInTexts(folder, {{"textConfig", "early:other"},
                             {"textConfig-ios", "early:ios\nlate:ios"},
                             {"configs/textConfig", "late:loaded"},
                             {"configs/GAMECFG", R"({"trade_tax":9})"},
                             {"hotCode/Fix_v1_dll", "\x01"}});
    StringConfig::LoadFromResources();
    loader.Init(1, {PackWithTax(10), ""}, {"a", ""});
    loader.LoadAllConfigs();

    EXPECT_EQ(cfg.trade_tax, 9);
    EXPECT_EQ(StringConfig::GetValue("early"), "ios");
    EXPECT_EQ(StringConfig::GetValue("late"), "loaded");
    // Resource names have underscores where file names have dots, so Fix.v1.dll is found as
    // hotCode/Fix_v1_dll.
    EXPECT_EQ(loader.fileProvider()->TryGetHotFixScriptFileData("Fix.v1.dll"), std::vector<uint8_t>{1});
    EXPECT_EQ(loader.fileProvider()->TryGetHotFixScriptFileData("Fix.pdb"), std::nullopt);
    // Without a pack the given checksums are dropped too: "a" does not remain for set 0.
    EXPECT_THAT(loader.configBinMD5(), ElementsAre("", "", ""));
}

TEST_F(ConfigsLoaderTest, WithoutAPackWindowsUsesTheDevelopmentFolders) {
    Platform::Instance().kind = PlatformKind::Windows;
    Files::WriteAllText(folder / "GAMECFG.json", R"({"trade_tax":9})");
    Files::WriteAllText(folder / "Fix.dll", "\x01");
    // The backslash and the dot check that a path in Windows notation still leads to the folder.
    AppConfig::Instance().ConfigsPath = folder.Path() + "\\.";
    AppConfig::Instance().HotFixPath = folder.Path();
    loader.Init(0, {}, {});
    loader.LoadAllConfigs();

    EXPECT_EQ(cfg.trade_tax, 9);
    EXPECT_EQ(loader.fileProvider()->TryGetHotFixScriptFileData("Fix.dll"), std::vector<uint8_t>{1});
    AppConfig::Instance().HotFixPath = "";
    // The file exists under this full path. An empty HotFixPath must therefore switch the search
    // off, not let the name act as a path of its own.
    EXPECT_EQ(loader.fileProvider()->TryGetHotFixScriptFileData(folder / "Fix.dll"), std::nullopt);
}

TEST_F(ConfigsLoaderTest, AnEmptySourceClearsOnlyTheTables) {
    MemoryProvider& source = UseMemory();
    source.files = {
        {"textConfig.txt", "OK:好"}, {"SceneTmpl.json", R"({"data":[{"id":1}]})"}, {"textFilter.txt", "坏"}};
    loader.LoadAllConfigs();
    EXPECT_NE(config::SceneTmpl::Find(1), nullptr);

    source.files.clear();
    loader.LoadAllConfigs();
    EXPECT_TRUE(config::SceneTmpl::configs().IsConfigsEmpty());
    EXPECT_EQ(StringConfig::GetValue("OK"), "好");
    // The receiver got the text once. A missing filter file does not call it with an empty text in
    // the second load.
    EXPECT_THAT(ReceivedFilters::Instance().texts, ElementsAre("坏"));
    EXPECT_THAT(source.asked, testing::Not(testing::Contains("BloodTmpl.json")));
}

// The byte 0xff is not valid UTF-8, so the content is malformed for the plain text file as well as
// for the JSON files. Each round uses a new provider, which starts with an empty list of requests.
TEST_F(ConfigsLoaderTest, AMalformedFileIsNamedInTheErrorAndStopsTheLoad) {
    support::AddRecords<config::QuestTmpl>(R"({"id":5})");
    for (const std::string name : {"GAMECFG.json", "textConfig.txt", "MonsterTmpl.json"}) {
        MemoryProvider& source = UseMemory();
        source.files = {{name, "{\xff"}, {"SceneTmpl.json", R"({"data":[{"id":1}]})"}};

        EXPECT_THAT([&] { loader.LoadAllConfigs(); }, ThrowsMessage<zevrin::FormatError>(HasSubstr(name)));
        EXPECT_EQ(source.asked.back(), name);
        // Tables load after GAMECFG and the texts, and SceneTmpl comes before MonsterTmpl. Its
        // record can therefore exist only in the last round.
        EXPECT_EQ(config::SceneTmpl::Find(1) != nullptr, name == "MonsterTmpl.json");
        // The record added beforehand survives because the load stops before it replaces that
        // table.
        EXPECT_NE(config::QuestTmpl::Find(5), nullptr);
    }
}

}  // namespace
}  // namespace tyrsk
