#include "engine/assets/SpriteSheet.h"

#include <cmath>
#include <map>

#include "Zevrin.CoreModule/BufferExtension.h"
#include "Zevrin.CoreModule/Errors.h"
#include "engine/assets/AssetKind.h"
#include "engine/assets/BinaryFormat.h"

namespace engine {

using namespace zevrin;

namespace {

/// Visits the numbers of a SpriteInfo in their stored order.
void ForEachNumber(auto& info, auto visitInt, auto visitFloat) {
    for (auto* number : {&info.area.x, &info.area.y, &info.area.width, &info.area.height}) visitInt(*number);
    for (auto* number : {&info.pivot.x, &info.pivot.y, &info.border.left, &info.border.bottom, &info.border.right,
                         &info.border.top, &info.density}) {
        visitFloat(*number);
    }
}

SpriteSheet ReadIndex(ByteReader& reader) {
    SpriteSheet sheet{.group = static_cast<PageGroup>(reader.ReadByte())};
    if (sheet.group > PageGroup::Alone) throw InvalidDataError("a sprite sheet has an unknown page group");
    for (size_t count = BinaryFormat::ReadCount(reader); count > 0; --count) {
        sheet.sprites.push_back({.name = BinaryFormat::ReadText(reader)});
        ForEachNumber(
            sheet.sprites.back(), [&](int& number) { number = reader.ReadInt32(); },
            [&](float& number) {
                number = BufferExtension::ReadFloat(reader);
                if (!std::isfinite(number)) throw InvalidDataError("a sprite's measure is not a number");
            });
    }
    return sheet;
}

/// An archive is closed when idle and opened again later, while its pictures stay in use. Without this each opening
/// would put one more copy of them on the texture pages.
template <class T>
class PicturesInUse : public Singleton<PicturesInUse<T>> {
public:
    std::shared_ptr<const T> FindOrMake(const ArchiveEntry& entry, auto make) {
        // By content, since an update may replace a picture under its name.
        const std::string_view bytes(reinterpret_cast<const char*>(entry.bytes.data()), entry.bytes.size());
        std::weak_ptr<const T>& known = byContent[{entry.name, std::hash<std::string_view>{}(bytes)}];
        std::shared_ptr<const T> picture = known.lock();
        if (!picture) known = picture = make(SpriteSheet::FromBytes(entry.bytes));
        return picture;
    }

private:
    std::map<std::pair<std::string, size_t>, std::weak_ptr<const T>> byContent;
};

const AssetKind<Sprite> kSprites({SpriteSheet::kSpriteKind}, [](const ArchiveEntry& entry, Archive&) {
    return PicturesInUse<Sprite>::Instance().FindOrMake(entry, [](const SpriteSheet& sheet) {
        return Sprite::Create(sheet.picture, sheet.sprites.at(0), sheet.group);
    });
});

const AssetKind<SpriteAtlas> kAtlases({SpriteSheet::kAtlasKind}, [](const ArchiveEntry& entry, Archive&) {
    return PicturesInUse<SpriteAtlas>::Instance().FindOrMake(entry, [](const SpriteSheet& sheet) {
        return std::make_shared<SpriteAtlas>(sheet.picture, sheet.sprites, sheet.group);
    });
});

}  // namespace

SpriteSheet SpriteSheet::FromBytes(std::span<const uint8_t> bytes) {
    ByteReader reader(bytes);
    SpriteSheet sheet = ReadIndex(reader);
    sheet.picture = Bitmap::FromPng(BinaryFormat::ReadBlob(reader));
    return sheet;
}

std::vector<uint8_t> SpriteSheet::ToBytes() const {
    BinaryFormat::Writer writer;
    writer.WriteByte(static_cast<uint8_t>(group));
    writer.WriteCount(sprites.size());
    for (const SpriteInfo& info : sprites) {
        writer.WriteText(info.name);
        ForEachNumber(
            info, [&](int number) { writer.WriteInt32(number); },
            [&](float number) { BufferExtension::WriteFloat(writer, number); });
    }
    writer.WriteBlob(picture.ToPng());
    return std::move(writer.bytes);
}

}  // namespace engine
