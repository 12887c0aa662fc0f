#include <windows.h>

#include <memory>

#include "Zevrin.CoreModule/Paths.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/boot/StartUpTest.h"

namespace {

using namespace support;
using namespace tyrsk;
using sandbox::WebFault;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

using Use = std::unique_ptr<void, decltype(&CloseHandle)>;

/// Opens a file or folder like a virus scanner. Nobody can then rename or remove it.
Use Open(const std::string& path) {
    const HANDLE handle = CreateFileW(Paths::ToNative(path).c_str(), GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE,
                                      nullptr, OPEN_EXISTING, FILE_FLAG_BACKUP_SEMANTICS, nullptr);
    EXPECT_NE(handle, INVALID_HANDLE_VALUE) << path;
    return {handle, CloseHandle};
}

class FilesInUseTest : public StartUpTest {
protected:
    FilesInUseTest() {
        log.ExpectError("UpdateFile");
        Files::WriteAllText(folder / "tyrsk.exe", "old");
        Files::WriteAllText(folder / "data", "old");
        web.Inject("/account", {WebFault::Replace, "1.3.0"});
        web.Offer("/1.3.0/pc.bin", SignedPack({{"data", "new"}, {"tyrsk.exe", "new"}, {"version", "1.3.0"}}));
    }

    void ExpectInstalled() {
        EXPECT_EQ(Prompt(), StringConfig::GetValue("Update_17"));
        EXPECT_EQ(Files::ReadAllText("tyrsk.exe") + Files::ReadAllText("data"), "newnew");
    }
};

TEST_F(FilesInUseTest, AnUpdateWaitsForAnotherProgram) {
    Restart().Launch();
    Use program = Open(folder / "tyrsk.exe");
    client->WaitFor(StringConfig::GetValue("Update_Waiting"));
    client->Advance(5);
    EXPECT_EQ(Files::ReadAllText("data"), "old");
    program.reset();
    ASSERT_FALSE(client->RunUpdater());
    ExpectInstalled();
}

TEST_F(FilesInUseTest, ALaterStartInstallsTheUpdateWithoutDownloadingItAgain) {
    log.AllowError("正在使用");
    Use program = Open(folder / "tyrsk.exe");
    for (const int downloads : {1, 0}) {
        ASSERT_FALSE(Start());
        EXPECT_THAT(Prompt(), HasSubstr("下次启动游戏时会继续安装"));
        EXPECT_THAT(TakeRequestedFiles(), Contains("pc.bin").Times(downloads));
        EXPECT_EQ(Files::ReadAllText("data"), "old");
    }
    program = Open(folder / "updateCache1.3.0/data");  // only this file of the update
    ASSERT_FALSE(Start());
    program.reset();

    Restart().Launch();
    EXPECT_TRUE(Engine::Instance().IsQuitting());  // It quits to start the new program.
    EXPECT_EQ(Files::ReadAllText("tyrsk.exe") + Files::ReadAllText("data"), "newnew");
}

TEST_F(FilesInUseTest, AnOpenFolderDoesNotDisturbAnUpdate) {
    Files::CreateFolder(folder / "updateReady");
    const Use earlier = Open(folder / "updateReady");
    Restart().Launch();
    client->WaitUntil("the update is unpacked", [] { return Files::FolderExists("updateCache1.3.0"); });
    const Use update = Open(folder / "updateCache1.3.0");
    ASSERT_FALSE(client->RunUpdater());
    ExpectInstalled();

    web.Heal();
    EXPECT_TRUE(Start());
}

}  // namespace
