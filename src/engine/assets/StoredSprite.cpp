#include "engine/assets/StoredSprite.h"

#include <cmath>
#include <map>

#include "Zevrin.CoreModule/BufferExtension.h"
#include "Zevrin.CoreModule/Errors.h"
#include "engine/assets/AssetKind.h"
#include "engine/assets/BinaryFormat.h"
#include "engine/assets/PackedPicture.h"

namespace engine {

using namespace zevrin;

namespace {

/// Visits the numbers of a SpriteInfo in their stored order.
void ForEachNumber(auto& info, auto visit) {
    for (auto* number : {&info.pivot.x, &info.pivot.y, &info.border.left, &info.border.bottom, &info.border.right,
                         &info.border.top, &info.density}) {
        visit(*number);
    }
}

StoredSprite ReadSprite(ByteReader& reader) {
    StoredSprite sprite{.info = {.name = BinaryFormat::ReadText(reader)}, .group = PageGroup(reader.ReadByte())};
    if (sprite.group > PageGroup::OwnTexture) throw InvalidDataError("a sprite has an unknown page group");
    ForEachNumber(sprite.info, [&](float& number) {
        number = BufferExtension::ReadFloat(reader);
        if (!std::isfinite(number)) throw InvalidDataError("a sprite's measure is not a number");
    });
    for (std::vector<uint8_t>* picture : {&sprite.picture, &sprite.closeUp}) {
        const ConstSegment blob = BinaryFormat::ReadBlob(reader);
        picture->assign(blob.begin(), blob.end());
    }
    return sprite;
}

SpritePtr MakeSprite(StoredSprite stored) {
    auto sprite = std::make_shared<Sprite>(PackedPicture::Open(std::move(stored.picture)), stored.info, stored.group);
    if (!stored.closeUp.empty()) sprite->SetCloseUp(PackedPicture::Open(std::move(stored.closeUp)));
    return sprite;
}

/// Finds the pictures that are still in use when their archive is closed and opened again. Otherwise, each opening
/// would put another copy of them on the texture pages.
template <class T>
class PicturesInUse : public Singleton<PicturesInUse<T>> {
public:
    std::shared_ptr<const T> FindOrMake(const ArchiveEntry& entry, auto make) {
        // Compare the content, because an update may replace a picture without changing its name.
        const std::string_view bytes(reinterpret_cast<const char*>(entry.bytes.data()), entry.bytes.size());
        std::weak_ptr<const T>& known = byContent[{entry.name, std::hash<std::string_view>{}(bytes)}];
        std::shared_ptr<const T> picture = known.lock();
        if (!picture) known = picture = make(StoredSprite::FromBytes(entry.bytes));
        return picture;
    }

private:
    std::map<std::pair<std::string, size_t>, std::weak_ptr<const T>> byContent;
};

const AssetKind<Sprite> kSprites({StoredSprite::kSpriteKind}, [](const ArchiveEntry& entry, Archive&) {
    return PicturesInUse<Sprite>::Instance().FindOrMake(
        entry, [](std::vector<StoredSprite> sprites) { return MakeSprite(std::move(sprites.front())); });
});

const AssetKind<SpriteAtlas> kAtlases({StoredSprite::kAtlasKind}, [](const ArchiveEntry& entry, Archive&) {
    return PicturesInUse<SpriteAtlas>::Instance().FindOrMake(entry, [](std::vector<StoredSprite> sprites) {
        auto atlas = std::make_shared<SpriteAtlas>();
        for (StoredSprite& sprite : sprites) atlas->Add(MakeSprite(std::move(sprite)));
        return atlas;
    });
});

}  // namespace

std::vector<StoredSprite> StoredSprite::FromBytes(std::span<const uint8_t> bytes) {
    ByteReader reader(bytes);
    std::vector<StoredSprite> sprites;
    do {
        sprites.push_back(ReadSprite(reader));
    } while (reader.Available() > 0);
    return sprites;
}

std::vector<uint8_t> StoredSprite::ToBytes() const {
    BinaryFormat::Writer writer;
    writer.WriteText(info.name);
    writer.WriteByte(static_cast<uint8_t>(group));
    ForEachNumber(info, [&](float number) { BufferExtension::WriteFloat(writer, number); });
    writer.WriteBlob(picture);
    writer.WriteBlob(closeUp);
    return std::move(writer.bytes);
}

}  // namespace engine
