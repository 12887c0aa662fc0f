#include "engine/render/Sprite.h"

#include "Zevrin.CoreModule/Errors.h"

namespace engine {

Sprite::Sprite(PictureSource source, SpriteInfo spriteInfo, PageGroup group)
    : picture(std::move(source)), group(group), info(std::move(spriteInfo)) {
    if (picture.Width() <= 0 || picture.Height() <= 0) {
        throw zevrin::InvalidDataError("sprite '" + info.name + "' has no pixels");
    }
    if (!(info.density > 0)) throw zevrin::InvalidDataError("sprite '" + info.name + "' has no density");
    const Vec2 size{float(picture.Width()) / info.density, float(picture.Height()) / info.density};
    bounds = {-info.pivot.x * size.x, -info.pivot.y * size.y, size.x, size.y};
}

SpritePtr Sprite::Create(PictureSource picture, SpriteInfo info, PageGroup group) {
    return std::make_shared<Sprite>(std::move(picture), std::move(info), group);
}

void Sprite::PutOnPage() const {
    PageRegionPtr region = TexturePages::Instance().Add(picture, group);
    const Texture& texture = region->GetTexture();
    const UvRect outer = region->Uv();
    const float uPerPoint = info.density / float(texture.Width());
    const float vPerPoint = info.density / float(texture.Height());
    const UvRect inner{outer.left + info.border.left * uPerPoint, outer.bottom + info.border.bottom * vPerPoint,
                       outer.right - info.border.right * uPerPoint, outer.top - info.border.top * vPerPoint};
    place = {&texture, outer, inner, std::move(region)};
}

const Sprite& Sprite::Grey() const {
    if (!grey) grey = std::make_unique<Sprite>(picture.Greyed(), info, group);
    return *grey;
}

void Sprite::SetCloseUp(PictureSource finer) {
    SpriteInfo finerInfo = info;
    finerInfo.density = float(finer.Width()) / bounds.width;
    closeUp = std::make_unique<Sprite>(std::move(finer), std::move(finerInfo), group);
}

const Sprite& Sprite::ForWidth(float pixels) const {
    constexpr float kUnnoticedStretch = 1.2f;
    return closeUp && pixels > float(picture.Width()) * kUnnoticedStretch ? *closeUp : *this;
}

SpritePtr SpriteAtlas::GetSprite(std::string_view name) const {
    const auto found = sprites.find(name);
    return found == sprites.end() ? nullptr : found->second;
}

}  // namespace engine
