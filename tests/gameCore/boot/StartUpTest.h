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

/// An installation that tests can start several times, and an update server whose files they can change.
class StartUpTest : public testing::Test, public Servers {
protected:
    StartUpTest();

    /// Ends the last client and prepares a new one. The caller must launch it.
    Client& Restart();
    /// Starts a new client and agrees to a download. Returns true at the login scene, and false if another question or
    /// message appears.
    bool Start();
    std::string Prompt() { return client->TextOf("MessageBoxView/content"); }

    /// Returns the names of the files that were requested since the last call, without their folders.
    std::vector<std::string> TakeRequestedFiles();

    /// Puts a new or changed archive with one layout on the update server, and its manifest into the first
    /// configuration set. Returns the archive's file name. The server's list of files names `listedBytes` as its size,
    /// if that is larger than the real size.
    std::string Publish(const std::string& archiveName, const std::string& layoutName, const std::string& xml,
                        int32_t listedBytes = 0);
    /// Adds a file to a configuration set on the update server, or replaces it. Returns the new checksum of the set.
    std::string PublishConfig(const std::string& fileName, const std::string& content,
                              const std::string& set = "config.md5");
    static std::string SignedPack(const std::vector<tyrsk::ConfigPackEntry>& entries);
    static std::string ServerFile(const std::string& path);

    zevrin::LogCapture log;
    TempFolder folder;
    /// The value of Platform::assetFolder in the next clients.
    std::string assetFolder = BuildPath("content/package");
    engine::ArchiveManifest manifest;
    std::optional<Client> client;

private:
    std::map<std::string, int32_t> listedSizes;
    std::map<std::string, std::map<std::string, std::string>> changedConfigs;
};

}  // namespace support
