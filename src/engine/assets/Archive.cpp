#include "engine/assets/Archive.h"

#include "Zevrin.CoreModule/Errors.h"
#include "engine/assets/ArchiveRequests.h"
#include "engine/assets/AssetKind.h"
#include "engine/assets/AssetNames.h"
#include "engine/assets/BinaryFormat.h"
#include "engine/render/Sprite.h"

namespace engine {

using namespace zevrin;

namespace {

constexpr std::string_view kArchiveTag = "TYRSKAR1";

bool IsOfType(const ArchiveEntry& entry, AssetType type) {
    const AssetKindBase* kind = AssetKindBase::Find(entry.kind);
    return kind && type.Accepts(kind->type);
}

}  // namespace

Archive::Archive(std::string name, std::vector<ArchiveEntry> stored)
    : name(std::move(name)), entries(std::move(stored)), slots(entries.size()) {
    for (size_t i = 0; i < entries.size(); ++i) indexes.emplace(FoldAssetName(entries[i].name), i);
}

ArchivePtr Archive::FromBytes(std::span<const uint8_t> bytes) {
    using namespace BinaryFormat;
    ByteReader reader = Unseal(kArchiveTag, bytes);
    std::string name = ReadText(reader);
    std::vector<ArchiveEntry> entries;
    for (size_t count = ReadCount(reader); count > 0; --count) {
        entries.push_back({.name = ReadText(reader), .kind = ReadText(reader), .source = ReadText(reader)});
        const ConstSegment content = ReadBlob(reader);
        entries.back().bytes.assign(content.begin(), content.end());
    }
    return std::make_shared<Archive>(std::move(name), std::move(entries));
}

ArchivePtr Archive::Open(const std::string& path) {
    ArchiveOpenRequest request(path);
    for (;;) {
        if (ArchivePtr archive = request.Advance()) return archive;
    }
}

std::vector<uint8_t> Archive::ToBytes() const {
    BinaryFormat::Writer writer;
    writer.WriteText(name);
    writer.WriteCount(entries.size());
    for (const ArchiveEntry& entry : entries) {
        writer.WriteText(entry.name);
        writer.WriteText(entry.kind);
        writer.WriteText(entry.source);
        writer.WriteBlob(entry.bytes);
    }
    return BinaryFormat::Seal(kArchiveTag, writer.bytes);
}

Asset Archive::Load(std::string_view assetName, AssetType type) {
    if (Asset asset = LoadNamed(assetName, type)) return asset;
    return type.Accepts(AssetType::Of<Sprite>()) ? LoadFromAtlases(assetName) : Asset();
}

Asset Archive::LoadNamed(std::string_view assetName, AssetType type) {
    for (auto [match, end] = indexes.equal_range(FoldAssetName(assetName)); match != end; ++match) {
        if (IsOfType(entries[match->second], type)) return LoadEntry(match->second);
    }
    return {};
}

Asset Archive::LoadFromAtlases(std::string_view spriteName) {
    for (const size_t index : IndexesOf(AssetType::Of<SpriteAtlas>())) {
        if (SpritePtr sprite = LoadEntry(index).As<SpriteAtlas>()->GetSprite(spriteName)) {
            return Asset(std::string(spriteName), std::move(sprite));
        }
    }
    return {};
}

std::vector<size_t> Archive::IndexesOf(AssetType type) const {
    std::vector<size_t> found;
    for (size_t i = 0; i < entries.size(); ++i) {
        if (IsOfType(entries[i], type)) found.push_back(i);
    }
    return found;
}

Asset Archive::LoadEntry(size_t index) {
    const ArchiveEntry& entry = entries.at(index);
    Slot& slot = slots[index];
    if (slot.asset) return slot.asset;

    const AssetKindBase* kind = AssetKindBase::Find(entry.kind);
    if (!kind) throw InvalidDataError(entry.source + ": unknown kind of asset " + entry.kind);
    if (slot.decoding) throw InvalidDataError(entry.source + ": the asset needs itself");
    slot.decoding = true;
    try {
        slot.asset = kind->decode(entry, *this);
    } catch (...) {
        slot.decoding = false;
        throw;
    }
    return slot.asset;
}

}  // namespace engine
