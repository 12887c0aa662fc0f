#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/assets/ArchiveManifest.h"
#include "gameBase/Prelude.h"
#include "gameConfigs/ConfigFilePack.h"
#include "support/core/LogCapture.h"
#include "support/core/TestPaths.h"
#include "support/game/Client.h"
#include "support/game/Servers.h"

namespace support {

/// One installation, started any number of times against an update server whose files the test can change.
class StartUpTest : public testing::Test, public Servers {
protected:
    StartUpTest();

    /// Ends the last run, and prepares a new one up to Launch.
    Client& Restart();
    /// A whole start that says yes to a download. True at the login scene, false at any other prompt.
    bool Start();
    std::string Prompt() { return client->TextOf("MessageBoxView/content"); }

    /// The paths that were asked for since the last call, each cut down to its file name.
    std::vector<std::string> TakeRequestedFiles();

    /// Offers a new or changed archive of one layout. `listedBytes` is the size that the version file claims for it, if
    /// that is larger than it is. Gives the archive's file name.
    std::string Publish(const std::string& archiveName, const std::string& layoutName, const std::string& xml,
                        int32_t listedBytes = 0);
    /// Offers a configuration set with one more file added or replaced, and gives its checksum.
    std::string PublishConfig(const std::string& fileName, const std::string& content,
                              const std::string& set = "config.md5");
    static std::string SignedPack(const std::vector<tyrsk::ConfigPackEntry>& entries);
    static std::string ServerFile(const std::string& path);

    zevrin::LogCapture log;
    TempFolder folder;
    /// Platform::assetFolder of the next runs.
    std::string assetFolder = BuildPath("content/package");
    engine::ArchiveManifest manifest;
    std::optional<Client> client;

private:
    std::map<std::string, int32_t> listedSizes;
    std::map<std::string, std::map<std::string, std::string>> changedConfigs;
};

}  // namespace support
