#include "engine/render/TexturePages.h"

#include <algorithm>

#include "Zevrin.CoreModule/Errors.h"
#include "engine/render/ShelfAllocator.h"

namespace engine {
namespace {

// Units are drawn in order of depth, so every further world page multiplies the draw calls.
constexpr int kWorldPageSide = 4096;
constexpr int kInterfacePageSide = 2048;
constexpr int kGutter = 1;

int PageSide(PageGroup group) {
    return group == PageGroup::World ? kWorldPageSide : kInterfacePageSide;
}

PixelRect Grown(const PixelRect& area, int by) {
    return {area.x - by, area.y - by, area.width + 2 * by, area.height + 2 * by};
}

}  // namespace

class TexturePage {
public:
    explicit TexturePage(int side) : texture(Texture::Create(side, side)), space(std::in_place, side, side) {}
    explicit TexturePage(const Bitmap& picture) : texture(Texture::Create(picture)) {}

    std::shared_ptr<Texture> texture;
    std::optional<ShelfAllocator> space;  ///< empty on a page that holds one picture alone
};

PageRegion::PageRegion(std::shared_ptr<TexturePage> page, PixelRect area, PageGroup group)
    : page(std::move(page)), texture(this->page->texture.get()), area(area), group(group) {}

PageRegion::~PageRegion() {
    if (page->space) page->space->Release(Grown(area, kGutter));
}

const PageRegionPtr& PageRegion::Grey() const {
    if (!grey) {
        Bitmap picture = texture->Read(area);
        for (Color32& pixel : picture.Pixels()) pixel = pixel.Greyed();
        grey = TexturePages::Instance().Add(picture, group);
    }
    return grey;
}

PageRegionPtr TexturePages::Add(const Bitmap& picture, PageGroup group) {
    if (picture.IsEmpty()) throw zevrin::ArgumentError("an empty picture has no place on a page");
    const int side = PageSide(group);
    const int width = picture.Width() + 2 * kGutter;
    const int height = picture.Height() + 2 * kGutter;
    if (width > side || height > side || width * height > side * side / 2) group = PageGroup::Alone;

    auto& groupPages = pages[size_t(group)];
    std::erase_if(groupPages, [](const auto& page) { return page.expired(); });
    if (group == PageGroup::Alone) {
        auto page = std::make_shared<TexturePage>(picture);
        groupPages.push_back(page);
        return std::make_shared<PageRegion>(page, PixelRect{0, 0, picture.Width(), picture.Height()}, group);
    }

    const auto placeOn = [&](const std::shared_ptr<TexturePage>& page) -> PageRegionPtr {
        const std::optional<PixelRect> area = page->space->Allocate(width, height);
        if (!area) return nullptr;
        page->texture->Write(area->x, area->y, picture.Extruded(kGutter));
        return std::make_shared<PageRegion>(page, Grown(*area, -kGutter), group);
    };
    for (const auto& page : groupPages) {
        if (PageRegionPtr region = placeOn(page.lock())) return region;
    }
    const auto page = std::make_shared<TexturePage>(side);
    groupPages.push_back(page);
    return placeOn(page);
}

const PageRegion& TexturePages::White(PageGroup group) {
    PageRegionPtr& white = whites[size_t(group)];
    if (!white) white = Add(Bitmap(2, 2, Color32::White()), group);
    return *white;
}

int TexturePages::PageCount(PageGroup group) const {
    return int(std::ranges::count_if(pages[size_t(group)], [](const auto& page) { return !page.expired(); }));
}

}  // namespace engine
