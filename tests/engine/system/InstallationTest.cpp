/*
 * Checks that installed files can be replaced twice in a row while another process runs the
 * program and has a file open. The test starts a copy of its own program as that process, and both
 * work in the same folder. The file "started" is their signal: the client creates it once the
 * archive is open, and the test removes it to let the client end.
 */
#include "engine/system/Installation.h"

#include <SDL_stdinc.h>
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <functional>
#include <thread>

#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "support/core/TestPaths.h"

namespace engine {
namespace {

constexpr char kFolderVariable[] = "TYRSK_TEST_FOLDER";

void WaitUntil(const std::function<bool()>& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!condition() && std::chrono::steady_clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    // Evaluates the condition once more even if it already held, so it must bear repeating and
    // stay true.
    EXPECT_TRUE(condition());
}

/// The second client has a file open until the test ends.
void PlaySecondClient(const std::string& folder) {
    Platform::Instance().workingFolder = folder;
    const Files::Stream archive = Files::Open("archive", "rb");
    Files::WriteAllText("started", "");
    WaitUntil([] { return !Files::Exists("started"); });
}

TEST(InstallationTest, ReplacesFilesTwiceWhileASecondClientUsesThem) {
    // The test starts its own program again as the second client.
    if (const char* given = std::getenv(kFolderVariable)) return PlaySecondClient(given);
    const support::TempFolder folder;
    Platform::Instance().workingFolder = folder.Path();
    const std::string program = folder / "program.exe";
    support::CopyTree(Device::ProgramPath(), program);
    Files::WriteAllText("archive", "old");
    // The new process inherits both variables: this one sends it into the client's branch, the
    // filter keeps it to this test.
    SDL_setenv(kFolderVariable, folder.Path().c_str(), 1);
    SDL_setenv("GTEST_FILTER", "InstallationTest.*", 1);
    LaunchProgram(program);
    WaitUntil([] { return Files::Exists("started"); });

    for (const std::string name : {"program.exe", "archive"}) {
        for (const char* content : {"new", "newest"}) {
            Files::WriteAllText("update", content);
            Installation::Replace("update", name);
        }
        EXPECT_EQ(Files::ReadAllText(name), "newest");
        // The backup holds what the second replacement displaced, not the first content.
        EXPECT_EQ(Files::ReadAllText(name + ".old"), "new");
    }
    Files::Remove("started");
    // The client ends some time after the signal, so the clean-up is repeated until the folder is
    // gone.
    WaitUntil([] {
        Installation::RemoveUnusedFiles();
        return !Files::FolderExists("updateOld");
    });
}

}  // namespace
}  // namespace engine
