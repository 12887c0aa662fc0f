#include "gameBase/downloaders/OldArchives.h"

#include <algorithm>
#include <set>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/assets/ArchiveManifest.h"
#include "engine/system/Files.h"
#include "gameBase/archives/ABLoader.h"

namespace tyrsk {
namespace {

constexpr double kKeepSeconds = 7 * 24 * 3600;

struct StoredManifest {
    std::string file;
    double age;
};

/// Returns the manifests in the folder, the newest first. Skips the files in `archives`, because opening them takes
/// time. The names of stored manifests are MD5 digests, unlike that of the package's manifest.
std::vector<StoredManifest> ListManifests(const std::string& folder, const std::set<std::string>& archives) {
    constexpr size_t kDigestLength = 32;
    std::vector<StoredManifest> manifests;
    for (const std::string& file : Files::List(folder)) {
        const std::string path = folder + "/" + file;
        if (file.size() == kDigestLength && !archives.contains(file) && ArchiveManifest::IsManifest(path))
            manifests.push_back({file, Files::Age(path)});
    }
    std::ranges::sort(manifests, {}, &StoredManifest::age);
    return manifests;
}

/// Returns the files that the manifest lists. Returns none for a corrupted manifest.
std::set<std::string> ArchivesOf(const std::string& manifestPath) {
    std::set<std::string> files;
    if (const auto manifest = ABLoader::LoadArchiveManifestFromFile(manifestPath)) {
        for (const auto& [name, record] : manifest->archives) files.insert(record.hash);
    }
    return files;
}

void RemoveOld(const std::string& folder, const std::string& manifestFile) {
    std::set<std::string> kept = ArchivesOf(folder + "/" + manifestFile), old;
    std::vector<std::string> oldManifests;
    double replaced = 0;  // how many seconds ago the next newer manifest has arrived
    for (const auto& [file, age] : ListManifests(folder, kept)) {
        const bool isOld = replaced > kKeepSeconds && file != manifestFile;
        if (isOld) oldManifests.push_back(file);
        (isOld ? old : kept).merge(ArchivesOf(folder + "/" + file));
        replaced = age;
    }
    for (const std::string& file : old) {
        if (!kept.contains(file)) Files::Remove(folder + "/" + file);
    }
    // The manifests are last, so that the next start can complete an interrupted removal.
    for (const std::string& file : oldManifests) Files::Remove(folder + "/" + file);
}

}  // namespace

void RemoveOldArchives(const std::string& folder, const std::string& manifestFile) {
    try {
        RemoveOld(folder, manifestFile);
    } catch (const IOError& error) {
        Logger::Warn("old archives remain: {0}", error.what());
    }
}

}  // namespace tyrsk
