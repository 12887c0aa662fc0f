/*
 * Drives AppConfig::InitInstance with two sources: a built-in text chosen by platform, and
 * appConfig.json in the working folder. Each test first sets the platform or its folders, then
 * stores the built-in texts, then initialises, because InitInstance reads both sources at that
 * moment. The results are read back from the AppConfig singleton.
 */
#include "gameConfigs/AppConfig.h"

#include <gtest/gtest.h>

#include "BuiltIn.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "support/core/LogCapture.h"
#include "support/core/TestPaths.h"

namespace tyrsk {
namespace {

using namespace engine;

TEST(AppConfig, EachPlatformReadsItsBuiltInTextAndOnlyWindowsAlsoAFile) {
    const support::TempFolder folder;
    Files::WriteAllText(folder / "appConfig.json", R"({"PayUrl":"file"})");
    const std::tuple<PlatformKind, std::string, std::string> cases[] = {
        {PlatformKind::Windows, "appConfig-win", "file"},
        {PlatformKind::Android, "appConfig-android", "built in"},
        {PlatformKind::IOS, "appConfig-ios", "built in"},
    };
    for (const auto& [platform, name, payUrl] : cases) {
        // A fresh runtime gives each case its own singletons, so no value from the previous
        // platform can satisfy the checks.
        zevrin::Runtime runtime;
        Platform::Instance().kind = platform;
        Platform::Instance().workingFolder = folder.Path();
        UseBuiltInTexts(folder, {{name, R"({"LoginAddr":"here","PayUrl":"built in"})"}});
        AppConfig::InitInstance();

        EXPECT_EQ(AppConfig::Instance().LoginAddr, "here") << name;
        // On Windows the file is applied over the built-in text: PayUrl becomes "file", while
        // LoginAddr, which the file does not name, stays "here".
        EXPECT_EQ(AppConfig::Instance().PayUrl, payUrl) << name;
        EXPECT_EQ(AppConfig::Instance().Md5Names.size(), 3u) << name;
    }
}

TEST(AppConfig, ReadsAFileThatAPlayerEditsWithNotepad) {
    const support::TempFolder folder;
    Platform::Instance().workingFolder = folder.Path();
    UseBuiltInTexts(folder, {{"appConfig-win", "{}"}});
    const std::string values =
        R"("ABPath":"D:\游戏\new\windows", "ConfigsPath":"D:\\users\\\u5f20\", "PayUrl":"http:\/\/pay")";
    Files::WriteAllText("appConfig.json", "\xEF\xBB\xBF{\r\n" + values + "\r\n}\r\n");
    AppConfig::InitInstance();
    EXPECT_EQ(AppConfig::Instance().ABPath, "D:/游戏/new/windows");
    EXPECT_EQ(AppConfig::Instance().ConfigsPath, "D:/users/张/");
    EXPECT_EQ(AppConfig::Instance().PayUrl, "http://pay");
}

TEST(AppConfig, AMissingOrMalformedTextIsLoggedAndTheDefaultsStay) {
    zevrin::LogCapture log;
    const support::TempFolder folder;
    Platform::Instance().kind = PlatformKind::Windows;
    Platform::Instance().workingFolder = folder.Path();
    UseBuiltInTexts(folder, {});
    Files::WriteAllText("appConfig.json", R"({"LoginAddr":"here","Md5Names":"one"})");
    AppConfig::InitInstance();

    EXPECT_TRUE(log.TakeError("InitAppConfig failed! [Resources/appConfig-win]"));
    EXPECT_TRUE(log.TakeError("./appConfig.json: Md5Names"));
    // The file's LoginAddr is valid, yet it is not applied: one field of the wrong type rejects
    // the whole text.
    EXPECT_EQ(AppConfig::Instance().LoginAddr, "");
}

}  // namespace
}  // namespace tyrsk
