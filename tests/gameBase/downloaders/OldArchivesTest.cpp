#include "gameBase/downloaders/OldArchives.h"

#include <gmock/gmock.h>

#include <chrono>
#include <filesystem>

#include "Zevrin.CoreModule/Paths.h"
#include "engine/assets/ArchiveManifest.h"
#include "engine/system/Crypto.h"
#include "engine/system/Files.h"
#include "gameBase/Prelude.h"
#include "support/core/TestPaths.h"

namespace tyrsk {
namespace {

struct OldArchivesTest : testing::Test {
    std::string Write(const std::string& name, const std::string& content, int daysAgo) {
        Files::WriteAllText(folder / name, content);
        std::filesystem::last_write_time(Paths::ToNative(folder / name),
                                         std::filesystem::file_time_type::clock::now() - std::chrono::days(daysAgo));
        return name;
    }

    /// Writes the manifest and the archives of an update. The archives contain their names.
    std::string Update(int daysAgo, const std::vector<std::string>& archives) {
        ArchiveManifest manifest;
        for (const std::string& archive : archives) {
            manifest.archives[archive].hash = Write(Crypto::Md5Hex(AsBytes(archive)), archive, daysAgo);
        }
        const std::vector<uint8_t> bytes = manifest.ToBytes();
        return Write(Crypto::Md5Hex(bytes), {bytes.begin(), bytes.end()}, daysAgo);
    }

    /// Returns the archives that are left, by name.
    std::vector<std::string> RemoveOld(const std::string& manifest) {
        RemoveOldArchives(folder.Path(), manifest);
        std::vector<std::string> left;
        for (const std::string& file : Files::List(folder.Path())) {
            if (!ArchiveManifest::IsManifest(folder / file)) left.push_back(Files::ReadAllText(folder / file));
        }
        return left;
    }

    support::TempFolder folder;
};

TEST_F(OldArchivesTest, KeepsWhatAClientMayUseThatStartedInTheLastDays) {
    Update(90, {"map1", "town1"});
    Update(60, {"map2", "town1"});
    Update(20, {"map3", "town1"});
    const std::string latest = Update(1, {"map4", "town2"});
    EXPECT_THAT(RemoveOld(latest), testing::UnorderedElementsAre("map3", "map4", "town1", "town2"));
    EXPECT_EQ(Files::List(folder.Path()).size(), 4u + 2);
}

TEST_F(OldArchivesTest, KeepsTheManifestInUseAndFilesThatNoUpdateLists) {
    const std::string current = Update(90, {"old"});  // The publisher has returned to it.
    Update(30, {"mistake"});
    Update(20, {"later"});
    const std::string foreign = Crypto::Md5Hex(AsBytes("foreign"));
    Write(foreign, "foreign", 300);
    Write(foreign + ".tmp", "half", 300);
    Write("notes.txt", "notes", 300);
    EXPECT_THAT(RemoveOld(current), testing::UnorderedElementsAre("old", "later", "foreign", "half", "notes"));
}

}  // namespace
}  // namespace tyrsk
