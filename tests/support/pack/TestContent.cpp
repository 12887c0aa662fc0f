#include "support/pack/TestContent.h"

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Paths.h"
#include "engine/assets/ArchiveManifest.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"

namespace support {

using engine::Files;

TestContent::TestContent() {
    Files::CreateFolder(folder / "content");
}

void TestContent::Write(const std::string& path, std::string_view text) const {
    Files::WriteAllText(folder / ("content/" + path), text);
}

void TestContent::Remove(const std::string& path) const {
    Files::Remove(folder / ("content/" + path));
}

void TestContent::CopyFromProject(const std::string& path) const {
    const std::string target = folder / ("content/" + path);
    Files::CreateFolder(zevrin::Paths::Parent(target));
    CopyTree(SourcePath("content/" + path), target);
}

void TestContent::CopyFrom(const std::string& source) const {
    CopyTree(source, folder / "content");
}

pack::PackResult TestContent::TryPack() const {
    return pack::Pack({folder / "content", folder / "output", folder / "signing.key"});
}

void TestContent::Pack() const {
    const pack::PackResult result = TryPack();
    if (!result.errors.empty()) throw zevrin::InvalidDataError(result.errors.front());
}

void TestContent::Install() const {
    Pack();
    engine::Platform::Instance().assetFolder = Output(pack::kPackageFolder);
}

std::string TestContent::ArchiveFolder() const {
    return Output(pack::kPackageFolder) + "/ab/windows";
}

std::string TestContent::ArchivePath(const std::string& archiveName) const {
    const auto manifest = engine::ArchiveManifest::Open(ArchiveFolder() + "/windows");
    return ArchiveFolder() + "/" + manifest.archives.at(archiveName).hash;
}

}  // namespace support
