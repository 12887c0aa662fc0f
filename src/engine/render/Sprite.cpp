#include "engine/render/Sprite.h"

#include "Zevrin.CoreModule/Errors.h"

namespace engine {

Sprite::Sprite(PageRegionPtr sheetRegion, SpriteInfo spriteInfo)
    : texture(&sheetRegion->GetTexture()), sheet(std::move(sheetRegion)), info(std::move(spriteInfo)) {
    const PixelRect& whole = sheet->Area();
    PixelRect& area = info.area;
    if (area.IsEmpty()) area = {0, 0, whole.width, whole.height};
    if (area.x < 0 || area.y < 0 || area.x > whole.width - area.width || area.y > whole.height - area.height) {
        throw zevrin::InvalidDataError("sprite '" + info.name + "' leaves its sheet");
    }
    if (!(info.density > 0)) throw zevrin::InvalidDataError("sprite '" + info.name + "' has no density");

    size = {float(area.width) / info.density, float(area.height) / info.density};
    outerUv = texture->UvOf({whole.x + area.x, whole.y + whole.height - area.y - area.height, area.width, area.height});
    const float uPerPoint = info.density / float(texture->Width());
    const float vPerPoint = info.density / float(texture->Height());
    innerUv = {outerUv.left + info.border.left * uPerPoint, outerUv.bottom + info.border.bottom * vPerPoint,
               outerUv.right - info.border.right * uPerPoint, outerUv.top - info.border.top * vPerPoint};
}

SpritePtr Sprite::Create(const Bitmap& picture, SpriteInfo info, PageGroup group) {
    return std::make_shared<Sprite>(TexturePages::Instance().Add(picture, group), std::move(info));
}

const Sprite& Sprite::Grey() const {
    if (!grey) grey = std::make_unique<Sprite>(sheet->Grey(), info);
    return *grey;
}

SpriteAtlas::SpriteAtlas(const Bitmap& sheet, std::span<const SpriteInfo> infos, PageGroup group) {
    if (infos.empty()) return;
    const PageRegionPtr region = TexturePages::Instance().Add(sheet, group);
    for (const SpriteInfo& info : infos) sprites.emplace(info.name, std::make_shared<Sprite>(region, info));
}

SpritePtr SpriteAtlas::GetSprite(std::string_view name) const {
    const auto found = sprites.find(name);
    return found == sprites.end() ? nullptr : found->second;
}

}  // namespace engine
