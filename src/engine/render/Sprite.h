#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/render/TexturePages.h"
#include "engine/scene/Math.h"

namespace engine {

/// The margins of a nine-slice picture that do not stretch.
struct SpriteBorder {
    float left = 0, bottom = 0, right = 0, top = 0;

    bool IsZero() const { return left == 0 && bottom == 0 && right == 0 && top == 0; }
};

/// Where a sprite lies on its sheet and how it is to be drawn.
struct SpriteInfo {
    std::string name;
    PixelRect area;          ///< in the sheet's pixels, from its top left; empty means the whole sheet
    Vec2 pivot{0.5f, 0.5f};  ///< (0, 0) is the bottom left, (1, 1) the top right
    SpriteBorder border;     ///< in points
    float density = 1;       ///< pixels to the point
};

/// A named part of a texture. It is measured in points, which are the units of the interface and of the SVG that it
/// was drawn in, however finely it was rasterised.
class Sprite {
public:
    static constexpr float kPointsPerWorldUnit = 100;

    /// Throws when the area leaves the sheet or the density is not positive.
    Sprite(PageRegionPtr sheet, SpriteInfo info);
    static std::shared_ptr<const Sprite> Create(const Bitmap& picture, SpriteInfo info = {},
                                                PageGroup group = PageGroup::Interface);

    const std::string& Name() const { return info.name; }
    const Texture& GetTexture() const { return *texture; }
    Vec2 Size() const { return size; }
    Vec2 Pivot() const { return info.pivot; }
    const SpriteBorder& Border() const { return info.border; }
    float Density() const { return info.density; }
    const UvRect& OuterUv() const { return outerUv; }
    /// The part inside the border.
    const UvRect& InnerUv() const { return innerUv; }
    /// The rectangle that it covers around its pivot, in points.
    Rect Bounds() const { return {-info.pivot.x * size.x, -info.pivot.y * size.y, size.x, size.y}; }

    /// The same sprite without colour, made on first use.
    const Sprite& Grey() const;

private:
    const Texture* texture;
    UvRect outerUv;
    UvRect innerUv;
    Vec2 size;
    PageRegionPtr sheet;
    SpriteInfo info;
    mutable std::unique_ptr<Sprite> grey;
};

/// Keeps the sprite's pixels alive, also after its atlas or archive is gone.
using SpritePtr = std::shared_ptr<const Sprite>;

/// The sprites of one sheet, by name. They all lie on one texture.
class SpriteAtlas {
public:
    using SpriteMap = std::map<std::string, SpritePtr, std::less<>>;

    /// The sheet's pictures should each be Bitmap::Extruded. Throws as Sprite does.
    SpriteAtlas(const Bitmap& sheet, std::span<const SpriteInfo> infos, PageGroup group);

    /// Null for an unknown name.
    SpritePtr GetSprite(std::string_view name) const;
    const SpriteMap& Sprites() const { return sprites; }

private:
    SpriteMap sprites;
};

}  // namespace engine
