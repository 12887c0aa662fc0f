#pragma once

#include <array>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/render/Texture.h"

namespace engine {

/// Pictures that are drawn one after another should be in the same group. They then share pages, and so draw calls.
enum class PageGroup {
    Interface,   ///< theme, icons and glyphs
    World,       ///< units, scenery and effects
    OwnTexture,  ///< a texture of its own: backdrops and ground tiles
};

class TexturePage;

/// The place of one picture on a page. It becomes free when the last shared pointer to it is destroyed.
class PageRegion {
public:
    PageRegion(std::shared_ptr<TexturePage> page, const PixelRect& area, const PictureSource& picture);
    PageRegion(const PageRegion&) = delete;
    PageRegion& operator=(const PageRegion&) = delete;
    ~PageRegion();

    const Texture& GetTexture() const { return *texture; }
    /// In the texture's pixels, with y up.
    const PixelRect& Area() const { return area; }
    UvRect Uv() const { return texture->UvOf(area); }

private:
    std::shared_ptr<TexturePage> page;
    const Texture* texture;
    PixelRect area;
    Texture::PictureId id;
};

using PageRegionPtr = std::shared_ptr<const PageRegion>;

/// Collects the pictures of all archives, and the glyphs, on a few large textures. Only for the main thread.
class TexturePages : public zevrin::Singleton<TexturePages> {
public:
    /// The width and height of new pages, in pixels. A window's Rasterizer lowers both to the limit of the graphics
    /// card. Large pages save draw calls: units and their names are drawn in order of depth, and each change of the
    /// page needs a new call.
    int pageSide = 4096;

    /// Places the picture on a page of the group, with its edge pixels repeated around it. A picture that is too large
    /// to share a page gets its own texture. Throws for an empty picture.
    PageRegionPtr Add(const PictureSource& picture, PageGroup group);

    /// Returns a plain white area on a page of the group. Solid shapes can use it to share a batch with pictures on
    /// that page.
    const PageRegion& White(PageGroup group = PageGroup::Interface);

    /// The number of pages that the group uses. A page is destroyed with its last region.
    int PageCount(PageGroup group) const;

private:
    static constexpr size_t kGroupCount = 3;

    std::array<std::vector<std::weak_ptr<TexturePage>>, kGroupCount> pages;
    std::array<PageRegionPtr, kGroupCount> whites;
};

}  // namespace engine
