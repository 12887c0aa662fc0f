#include "pack/SpriteProduct.h"

#include <algorithm>

#include "engine/assets/PackedPicture.h"

namespace pack {
namespace {

using engine::PageGroup;
using engine::StoredSprite;

constexpr int kMaxSharedSide = 1024;

PageGroup GroupFor(const SourceFile& file, const engine::Bitmap& picture) {
    const bool inAtlas = file.path.find(".atlas/") != std::string::npos;
    if (!inAtlas && std::max(picture.Width(), picture.Height()) > kMaxSharedSide) return PageGroup::OwnTexture;
    for (const char* prefix : {"theme/", "art/ui/", "art/icons_", "art/smallmap/", "builtin/ui/"}) {
        if (file.path.starts_with(prefix)) return PageGroup::Interface;
    }
    return PageGroup::World;
}

}  // namespace

Product SpriteProduct(const SourceFile& file, int line, engine::Bitmap picture, engine::SpriteInfo info,
                      const engine::Bitmap& closeUp) {
    picture.BleedColors();
    StoredSprite sprite{info, GroupFor(file, picture), engine::PackedPicture::Pack(picture)};
    if (!closeUp.IsEmpty()) sprite.closeUp = engine::PackedPicture::Pack(closeUp);
    return {.name = info.name, .kind = StoredSprite::kSpriteKind, .bytes = sprite.ToBytes(), .line = line};
}

}  // namespace pack
