#include "engine/assets/ArchiveManifest.h"

#include "Zevrin.CoreModule/Errors.h"
#include "engine/assets/AssetNames.h"
#include "engine/assets/BinaryFormat.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

constexpr std::string_view kManifestTag = "TYRSKMF1";
constexpr size_t kHashDigits = 32;

bool IsHash(std::string_view text) {
    return text.size() == kHashDigits && text.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

void Validate(const ArchiveManifest& manifest) {
    for (const auto& [name, record] : manifest.archives) {
        if (!IsValidArchiveName(name) || !IsHash(record.hash)) {
            throw zevrin::InvalidDataError("the manifest's record of \"" + name + "\" is malformed");
        }
        for (const std::string& dependency : record.dependencies) {
            if (!manifest.archives.contains(dependency)) {
                throw zevrin::InvalidDataError(name + " needs \"" + dependency +
                                               "\", which the manifest does not list");
            }
        }
    }
}

}  // namespace

bool ArchiveManifest::IsManifest(const std::string& path) {
    std::string begin(kManifestTag.size(), '\0');
    const Files::Stream file = Files::Open(path, "rb");
    return file && std::fread(begin.data(), 1, begin.size(), file.get()) == begin.size() && begin == kManifestTag;
}

ArchiveManifest ArchiveManifest::FromBytes(std::span<const uint8_t> bytes) {
    using namespace BinaryFormat;
    zevrin::ByteReader reader = Unseal(kManifestTag, bytes);
    ArchiveManifest manifest;
    for (size_t count = ReadCount(reader); count > 0; --count) {
        Record& record = manifest.archives[ReadText(reader)];
        record.hash = ReadText(reader);
        for (size_t needs = ReadCount(reader); needs > 0; --needs) record.dependencies.push_back(ReadText(reader));
    }
    Validate(manifest);
    return manifest;
}

ArchiveManifest ArchiveManifest::Open(const std::string& path) {
    return FromBytes(Files::ReadAllBytes(path));
}

std::vector<uint8_t> ArchiveManifest::ToBytes() const {
    BinaryFormat::Writer writer;
    writer.WriteCount(archives.size());
    for (const auto& [name, record] : archives) {
        writer.WriteText(name);
        writer.WriteText(record.hash);
        writer.WriteCount(record.dependencies.size());
        for (const std::string& dependency : record.dependencies) writer.WriteText(dependency);
    }
    return BinaryFormat::Seal(kManifestTag, writer.bytes);
}

}  // namespace engine
