/*
 * Plays through the replacement of the client program by a newer version. The server's account
 * reply names version 1.3.0, so the client downloads the signed package pc.bin, unpacks it,
 * installs the files over its own and offers a restart. If an installation is interrupted or
 * another client is doing it, the folder updateReady and a lock on the installation folder decide
 * what the next start does. The tests run real clients against a test server and compare the files
 * on disk.
 */
#include <chrono>
#include <thread>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Engine.h"
#include "engine/system/Device.h"
#include "engine/system/FileLock.h"
#include "engine/system/Files.h"
#include "engine/system/Installation.h"
#include "engine/system/Platform.h"
#include "gameBase/archives/ABManager.h"
#include "gameConfigs/AppConfig.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/boot/EngineCodeFileUpdater.h"
#include "gameCore/boot/StartUpTest.h"

namespace {

using namespace support;
using namespace tyrsk;
using sandbox::WebFault;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class EngineCodeTest : public StartUpTest {
protected:
    // The replaced reply makes every start see a newer version until a test calls web.Heal.
    EngineCodeTest() { web.Inject("/account", {WebFault::Replace, "1.3.0"}); }

    static std::string Update(std::vector<ConfigPackEntry> files, const std::string& version = "1.3.0") {
        // The package states its own version, which must match the one that the server announced.
        // The list is passed by value, so the caller's copy has no extra entry.
        files.push_back({"version", version + "\n"});
        return SignedPack(files);
    }
};

TEST_F(EngineCodeTest, InstallsTheNewProgramAndOffersARestart) {
    log.ExpectError("UpdateFile");
    // Left over from an earlier download. The check of the folders below shows that the updater
    // removes it along with its own cache.
    Files::WriteAllText(folder / "updateCache1.2.9/unfinished", "x");
    web.Offer("/1.3.0/pc.bin", Update({{"data/code/game.lib", "new code"}}));

    ASSERT_FALSE(Start());
    EXPECT_EQ(Prompt(), StringConfig::GetValue("Update_17"));
    // Neither the configuration nor any archive is requested, because the old program stops at the
    // update.
    EXPECT_THAT(TakeRequestedFiles(), ElementsAre("account", "pc.bin"));
    EXPECT_EQ(Files::ReadAllText("data/code/game.lib"), "new code");
    EXPECT_THAT(Files::ListFolders("."), ElementsAre("data"));

    static int launches = 0;
    Device::Instance().launcher = [](const std::string&) { ++launches; };
    client->Click("确定");
    EXPECT_EQ(launches, 1);
}

TEST_F(EngineCodeTest, SaysThatTheNewProgramCannotStart) {
    log.ExpectError("UpdateFile");
    web.Offer("/1.3.0/pc.bin", Update({{"game.lib", "new code"}}));
    ASSERT_FALSE(Start());
    // The installation itself succeeds; only starting the result fails. The reason must reach the
    // player, and the next click ends the client.
    Device::Instance().launcher = [](const std::string&) { throw IOError("blocked"); };
    client->Click("确定");
    EXPECT_THAT(Prompt(), HasSubstr("blocked"));
    client->Click("确定");
    EXPECT_TRUE(Engine::Instance().IsQuitting());
}

TEST_F(EngineCodeTest, SaysWhatToDoWhenTheDownloadFails) {
    // No package was offered, so the server answers the download with 404.
    ASSERT_FALSE(Start());
    EXPECT_EQ(Prompt(), StringConfig::GetFormatValue("Update_NoNewVersion", "HTTP 404"));
}

TEST_F(EngineCodeTest, TheFramesGoOnWhileItIsUnpacked) {
    web.Offer("/1.3.0/pc.bin", Update({{"game.lib", "new code"}}));
    Restart().Launch();
    // The text can only be seen if frames are drawn before the unpacking is over.
    client->WaitFor(StringConfig::GetValue("Update_Unpacking"));
    log.ExpectError("UpdateFile");
    EXPECT_FALSE(client->RunUpdater());
}

TEST_F(EngineCodeTest, TheSecondOfTwoClientsFindsTheNewProgramInstalled) {
    log.ExpectError("UpdateFile");
    Files::WriteAllText(folder / "tyrsk.exe", "old");
    web.Offer("/1.3.0/pc.bin", Update({{"tyrsk.exe", "new"}}));
    Restart().Launch();
    // Both clients use the same folder and are launched before either one updates. The second
    // installs the package, and the first must then find the work done instead of downloading it
    // again.
    Client second(*this, folder.Path());
    second.Launch();
    ASSERT_FALSE(second.RunUpdater());
    ASSERT_FALSE(client->RunUpdater());
    EXPECT_EQ(Prompt(), StringConfig::GetValue("Update_17"));
    EXPECT_EQ(second.TextOf("MessageBoxView/content"), Prompt());
    EXPECT_THAT(TakeRequestedFiles(), ElementsAre("account", "account", "pc.bin"));
    EXPECT_EQ(Files::ReadAllText("tyrsk.exe"), "new");
    // The replaced program is kept under a new name beside the new one.
    EXPECT_EQ(Files::ReadAllText("tyrsk.exe.old"), "old");
}

TEST_F(EngineCodeTest, AStartingClientWaitsForAnInstallationByAnotherClient) {
    const std::string package = folder / "updateReady";
    // A package in this folder is complete and waits for its installation, so a starting client
    // would normally install it.
    Files::WriteAllText(package + "/game.lib", "new code");
    Restart();
    FileLock other;
    ASSERT_TRUE(other.TryTake(folder.Path()));
    // The thread is declared after the lock, so it is joined before the lock is destroyed.
    const std::jthread installer([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        // Removed before the release, as the waiting client must find the package gone once it
        // gets the lock.
        Files::Remove(package);
        other.Release();
    });
    client->Launch();
    EXPECT_TRUE(Engine::Instance().IsQuitting());  // It quits to start the new program.
    // The file was never copied, which shows that the client did not install the package on its
    // own.
    EXPECT_FALSE(Files::Exists("game.lib"));
}

TEST_F(EngineCodeTest, AClientStartsTheNewProgramIfItsOwnHasJustBeenReplaced) {
    const std::string program = Device::ProgramPath(), newer = program + ".new";
    Files::Remove(newer);
    CopyTree(program, newer);
    // Puts a copy of the running test program in its own place, so the file on disk is no longer
    // the one this process was started from.
    Installation::Replace(newer, program);

    Files::CreateFolder(folder / "updateReady");
    Restart();
    static std::string launched;
    Device::Instance().launcher = [](const std::string& path) { launched = path; };
    client->Launch();
    EXPECT_EQ(launched, program);
}

// Each round starts from the old installation, stops the update at one of its steps and starts the
// client again. The new program must then be in place and the new archive must load.
TEST_F(EngineCodeTest, AClientStartsAgainAfterBeingKilledAtAnyStepOfAnInstallation) {
    log.ExpectError("UpdateFile");
    log.AllowError("killed");
    const std::string hash = Publish("extra", "extra", "<Node/>"), archives = "content/package/ab/windows/";
    // Without the announced version the client starts normally and downloads the new archive,
    // whose bytes then go into the package.
    web.Heal();
    ASSERT_TRUE(Start());
    const std::string archive = Files::ReadAllText("ab/windows/" + hash);
    const std::vector<uint8_t> list = manifest.ToBytes();
    web.Offer(
        "/1.3.0/pc.bin",
        Update({{"tyrsk.exe", "new"}, {archives + "windows", {list.begin(), list.end()}}, {archives + hash, archive}}));
    // The installed archives must lie inside the installation folder, so that the package can
    // replace them.
    assetFolder = folder / "content/package";
    for (int step = 0; step <= 4; ++step) {
        // Downloaded archives are removed, so an earlier round cannot supply the new one.
        Files::Remove("ab");
        Files::Remove("content");
        Files::CreateFolder("content");
        CopyTree(BuildPath("content/package"), assetFolder);
        Files::WriteAllText("tyrsk.exe", "old");

        web.Inject("/account", {WebFault::Replace, "1.3.0"});
        Restart().Launch();
        Logger::SetErrorHandler([left = step](const std::string& text) mutable {
            // Only messages with this prefix are counted. With step 2 the first two pass and the
            // third throws; after that the counter is negative, so the handler throws once per
            // round.
            if (text.starts_with("UpdateFile") && left-- == 0) throw std::runtime_error("killed");
        });
        ASSERT_FALSE(client->RunUpdater());
        // The program is still the old one at the first four steps. At step 4 it has already been
        // replaced.
        EXPECT_EQ(Files::ReadAllText("tyrsk.exe"), step < 4 ? "old" : "new");
        web.Heal();
        Restart().Launch();
        // An interrupted installation is completed by the next start, which then has to quit for
        // the new program. At step 4 nothing is left to do, and the client keeps running.
        EXPECT_EQ(Engine::Instance().IsQuitting(), step < 4);  // It quits to start the new program.
        EXPECT_EQ(Files::ReadAllText("tyrsk.exe"), "new");
        ASSERT_TRUE(Start());
        EXPECT_TRUE(ABManager::Instance().Load("extra")) << "killed at step " << step;
    }
    // Without the installed copy the client has to fetch the archive from the server again.
    Files::Remove(archives + hash);
    ASSERT_TRUE(Start());
    EXPECT_TRUE(ABManager::Instance().Load("extra"));
}

TEST_F(EngineCodeTest, WritesNoFileOfAnInvalidOrUnsafePackage) {
    // The harmless entry comes first, so writing files one by one before checking all names would
    // leave it behind.
    const auto withEntry = [](const std::string& name) { return Update({{"fine", "x"}, {name, "x"}}); };
    // An added byte breaks the signature. The names try to leave the folder by parent steps, a
    // full path and a backslash. The last three packages are signed correctly but are of another
    // kind, have another version or state none.
    const std::pair<std::string, const char*> cases[] = {
        {withEntry("other") + "!", "签名"},           {withEntry("a/../../escaped"), "unsafe"},
        {withEntry(folder / "escaped"), "unsafe"},    {withEntry("..\\escaped"), "unsafe"},
        {ServerFile("config.md5.bin"), "另一种"},     {Update({{"older", "x"}}, "1.2.0"), "另一个版本"},
        {SignedPack({{"older", "x"}}), "另一个版本"},
    };
    for (const auto& [package, prompt] : cases) {
        web.Offer("/1.3.0/pc.bin", package);
        ASSERT_FALSE(Start());
        EXPECT_THAT(Prompt(), HasSubstr(prompt));

        // Downloads once more without the game's updater, because the updater empties the folder after a failure.
        EngineCodeFileUpdater* attempt = EngineCodeFileUpdater::StartNew("1.3.0");
        attempt->StartDownloadFile();
        client->WaitUntil("its end", [&] { return attempt->Error || attempt->IsFinished; });
        EXPECT_THAT(Files::List("updateCache1.3.0"), IsEmpty());
        // Nothing from the package may lie beside the configuration file either.
        EXPECT_THAT(Files::List("."), ElementsAre("appConfig.json"));
    }
}

TEST_F(EngineCodeTest, OpensTheWebSiteOnPlatformsWithoutInstallation) {
    static std::string opened;
    Restart();
    // Set after the restart and before the launch, so the new client starts up as a phone. There
    // it cannot replace its program and sends the player to the web site.
    Platform::Instance().kind = PlatformKind::IOS;
    Platform::Instance().browser = [](const std::string& url) { opened = url; };
    client->Launch();
    AppConfig::Instance().GameWebSite = "https://game.example/";
    ASSERT_FALSE(client->RunUpdater());
    EXPECT_THAT(Prompt(), HasSubstr("发现新版本 1.3.0"));
    client->Click("确定");
    EXPECT_EQ(opened, "https://game.example/");
    EXPECT_TRUE(Engine::Instance().IsQuitting());
}

}  // namespace
