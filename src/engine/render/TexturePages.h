#pragma once

#include <array>
#include <memory>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/render/Texture.h"

namespace engine {

/// Pictures that are drawn in turn share pages, so that they also share a draw call.
enum class PageGroup {
    Interface,  ///< theme, icons and glyphs
    World,      ///< units, scenery and effects
    Alone,      ///< a texture of its own: backdrops and ground tiles
};

class TexturePage;

/// One picture's place on a page, which is given back when the last holder lets go.
class PageRegion {
public:
    PageRegion(std::shared_ptr<TexturePage> page, const PixelRect& area, const PictureSource& picture);
    PageRegion(const PageRegion&) = delete;
    PageRegion& operator=(const PageRegion&) = delete;
    ~PageRegion();

    const Texture& GetTexture() const { return *texture; }
    /// In the texture's pixels, y up.
    const PixelRect& Area() const { return area; }
    UvRect Uv() const { return texture->UvOf(area); }

private:
    std::shared_ptr<TexturePage> page;
    const Texture* texture;
    PixelRect area;
    Texture::PictureId id;
};

using PageRegionPtr = std::shared_ptr<const PageRegion>;

/// Gathers the pictures of all archives, and the glyphs, on a few large textures. Main thread only.
class TexturePages : public zevrin::Singleton<TexturePages> {
public:
    /// Puts the picture on a page of the group, with its edge repeated around it. One too large to share a
    /// page gets its own texture. Throws for an empty picture.
    PageRegionPtr Add(const PictureSource& picture, PageGroup group);

    /// Plain white on the group's first page: solid shapes drawn with it do not break a batch.
    const PageRegion& White(PageGroup group = PageGroup::Interface);

    /// The group's pages in use. A page goes with its last region.
    int PageCount(PageGroup group) const;

private:
    static constexpr size_t kGroupCount = 3;

    std::array<std::vector<std::weak_ptr<TexturePage>>, kGroupCount> pages;
    std::array<PageRegionPtr, kGroupCount> whites;
};

}  // namespace engine
