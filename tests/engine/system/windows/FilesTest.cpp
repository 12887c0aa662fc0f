/*
 * Tests file operations under conditions peculiar to Windows: network paths, files that another
 * program has open, and folders that change while they are removed. Threads play the other
 * program, either by holding a handle for a short time or by renaming a file during the removal.
 * The operations have to succeed in spite of this.
 */
#include "engine/system/Files.h"

#include <gtest/gtest.h>
#include <windows.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "Zevrin.CoreModule/Paths.h"
#include "engine/system/NativeFiles.h"
#include "support/core/TestPaths.h"

namespace engine {
namespace {

using zevrin::Paths::ToNative;

TEST(WindowsFilesTest, NetworkPathsKeepTheirServer) {
    EXPECT_TRUE(zevrin::Paths::IsAbsolute("//server/云"));
    EXPECT_EQ(zevrin::Paths::FromNative(LR"(\\server\folder\file)"), "//server/folder/file");
    // The step back and the final slash disappear, but both leading slashes stay, since they mark
    // a server.
    EXPECT_EQ(Files::Absolute("//server/folder/a/../b/"), "//server/folder/b");
}

TEST(WindowsFilesTest, ChangesAFileThatAVirusScannerStillReads) {
    const support::TempFolder folder;
    // Opens the file so that others may read it but not write, rename or delete it, and closes it
    // 50 ms later. The handle is opened before the thread starts, so the file is already in use
    // when this returns. The returned thread joins at the end of the caller's scope.
    const auto scan = [&](const std::string& name) {
        const HANDLE file = CreateFileW(ToNative(folder / name).c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr,
                                        OPEN_EXISTING, 0, nullptr);
        EXPECT_NE(file, INVALID_HANDLE_VALUE);
        return std::jthread([file] {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            CloseHandle(file);
        });
    };
    Files::WriteAllText(folder / "new", "1");
    {
        const std::jthread scanner = scan("new");
        Files::Move(folder / "new", folder / "file");
    }
    {
        const std::jthread scanner = scan("file");
        Files::WriteAllText(folder / "file", "2");
    }
    EXPECT_EQ(Files::ReadAllText(folder / "file"), "2");
    {
        const std::jthread scanner = scan("file");
        EXPECT_NE(Files::Open(folder / "file", "wb"), nullptr);
    }
    // The file is still open when its whole folder is removed, so the removal has to outlast the
    // scanner.
    const std::jthread scanner = scan("file");
    Files::Remove(folder.Path());
    EXPECT_FALSE(Files::FolderExists(folder.Path()));
}

TEST(WindowsFilesTest, RemovesAFolderWhileAnotherThreadRenamesAFileInIt) {
    const support::TempFolder home;
    const std::string folder = home / "folder";
    const std::wstring oldName = ToNative(folder + "/old"), newName = ToNative(folder + "/new");
    std::atomic<int> started = 0;
    const std::jthread other([&](const std::stop_token& stop) {
        for (int round = 1; !stop.stop_requested(); std::this_thread::yield()) {
            // Tries one rename for each round, as soon as that round has started. The result is
            // ignored, because the file may already be gone.
            if (started >= round) MoveFileW(oldName.c_str(), newName.c_str()), ++round;
        }
    });
    constexpr int kRounds = 200;
    for (int round = 1; round <= kRounds; ++round) {
        Files::CreateFolder(folder);
        ASSERT_TRUE(Files::Open(folder + "/old", "wb"));
        // Lets the other thread rename just as the removal begins, so the file can change its name
        // between being listed and being deleted. Many rounds make it likely that some hit that
        // moment.
        started = round;
        EXPECT_EQ(NativeFiles::Remove(folder), std::error_code());
        EXPECT_FALSE(Files::FolderExists(folder));
    }
}

}  // namespace
}  // namespace engine
