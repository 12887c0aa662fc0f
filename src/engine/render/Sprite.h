#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/render/TexturePages.h"
#include "engine/scene/Math.h"

namespace engine {

/// The margins of a nine-slice picture, which do not stretch.
struct SpriteBorder {
    float left = 0, bottom = 0, right = 0, top = 0;
};

/// How to draw a picture.
struct SpriteInfo {
    std::string name;
    Vec2 pivot{0.5f, 0.5f};  ///< (0, 0) is the bottom left, (1, 1) the top right
    SpriteBorder border;     ///< in points
    float density = 1;       ///< pixels per point
};

/// A named picture. Its size is in points, the units of the interface and of the original SVG, whatever its resolution.
/// It takes space on a texture page only after its texture or coordinates are first used, so skins and icons that are
/// not visible cost none.
class Sprite {
public:
    static constexpr float kPointsPerWorldUnit = 100;

    /// Throws when the picture is empty or the density is not positive.
    Sprite(PictureSource picture, SpriteInfo info, PageGroup group);
    static std::shared_ptr<const Sprite> Create(PictureSource picture, SpriteInfo info = {},
                                                PageGroup group = PageGroup::Interface);

    const std::string& Name() const { return info.name; }
    Vec2 Size() const { return bounds.Size(); }
    Vec2 Pivot() const { return info.pivot; }
    const SpriteBorder& Border() const { return info.border; }
    float Density() const { return info.density; }
    /// The rectangle of the sprite around its pivot, in points.
    const Rect& Bounds() const { return bounds; }

    const Texture& GetTexture() const { return *OnPage().texture; }
    const UvRect& OuterUv() const { return OnPage().outerUv; }
    /// The texture coordinates of the part inside the border.
    const UvRect& InnerUv() const { return OnPage().innerUv; }

    /// Returns the same sprite in grey. Created on first use.
    const Sprite& Grey() const;

    /// Sets a version with a higher resolution, for drawing at large sizes.
    void SetCloseUp(PictureSource finer);
    /// Returns this sprite or its close-up, whichever suits a width of `pixels` on the screen.
    const Sprite& ForWidth(float pixels) const;

private:
    struct Place {
        const Texture* texture = nullptr;
        UvRect outerUv;
        UvRect innerUv;
        PageRegionPtr region;
    };

    const Place& OnPage() const {
        if (!place.texture) PutOnPage();
        return place;
    }
    void PutOnPage() const;

    Rect bounds;
    mutable Place place;
    PictureSource picture;
    PageGroup group;
    SpriteInfo info;
    std::unique_ptr<Sprite> closeUp;
    mutable std::unique_ptr<Sprite> grey;
};

/// Keeps the sprite's picture in memory, even after its atlas or archive is destroyed.
using SpritePtr = std::shared_ptr<const Sprite>;

/// Sprites that are stored together, by name.
class SpriteAtlas {
public:
    using SpriteMap = std::map<std::string, SpritePtr, std::less<>>;

    void Add(const SpritePtr& sprite) { sprites.emplace(sprite->Name(), sprite); }

    /// Returns null for an unknown name.
    SpritePtr GetSprite(std::string_view name) const;
    const SpriteMap& Sprites() const { return sprites; }

private:
    SpriteMap sprites;
};

}  // namespace engine
