#include "pack/AtlasBuilder.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "Zevrin.CoreModule/Format.h"

namespace pack {
namespace {

using engine::PageGroup;
using engine::PixelRect;
using engine::SpriteSheet;

constexpr int kMargin = 1;
constexpr int kMaxSheetSide = 4096;  // what every graphics card takes
constexpr int kMaxSharedSide = 1024;

PageGroup GroupFor(const SourceFile& file, const engine::Bitmap& picture) {
    const bool inAtlas = file.path.find(".atlas/") != std::string::npos;
    if (!inAtlas && std::max(picture.Width(), picture.Height()) > kMaxSharedSide) return PageGroup::Alone;
    for (const char* prefix : {"theme/", "art/ui/", "art/icons_", "art/smallmap/", "builtin/ui/"}) {
        if (file.path.starts_with(prefix)) return PageGroup::Interface;
    }
    return PageGroup::World;
}

/// Gives each box its place on shelves, the tallest first, and returns the extent of them all.
PixelRect Shelve(std::vector<PixelRect>& boxes) {
    double area = 0;
    int shelfWidth = 0;
    for (const PixelRect& box : boxes) {
        area += static_cast<double>(box.width) * box.height;
        shelfWidth = std::max(shelfWidth, box.width);
    }
    shelfWidth = std::max(shelfWidth, std::min(static_cast<int>(std::ceil(std::sqrt(area))), kMaxSheetSide));

    std::vector<size_t> order(boxes.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, [&](size_t a, size_t b) { return boxes[a].height > boxes[b].height; });

    PixelRect extent;
    int x = 0;
    int y = 0;
    for (const size_t index : order) {
        PixelRect& box = boxes[index];
        if (x + box.width > shelfWidth) {
            x = 0;
            y = extent.height;
        }
        box.x = x;
        box.y = y;
        x += box.width;
        extent.width = std::max(extent.width, x);
        extent.height = std::max(extent.height, y + box.height);
    }
    return extent;
}

}  // namespace

Product SpriteProduct(const SourceFile& file, int line, engine::Bitmap picture, engine::SpriteInfo info) {
    picture.BleedColors();
    const PageGroup group = GroupFor(file, picture);
    const SpriteSheet sheet{std::move(picture), {info}, group};
    return {.name = info.name, .kind = SpriteSheet::kSpriteKind, .bytes = sheet.ToBytes(), .line = line};
}

SpriteSheet BuildAtlas(const std::vector<SpriteSheet>& sprites) {
    std::vector<PixelRect> boxes;
    for (const SpriteSheet& sprite : sprites) {
        boxes.push_back({0, 0, sprite.picture.Width() + 2 * kMargin, sprite.picture.Height() + 2 * kMargin});
    }
    const PixelRect extent = Shelve(boxes);
    if (std::max(extent.width, extent.height) > kMaxSheetSide) {
        throw zevrin::ArgumentError(zevrin::Format("the atlas needs {0} by {1} pixels, and {2} a side is the most",
                                                   extent.width, extent.height, kMaxSheetSide));
    }

    SpriteSheet atlas{engine::Bitmap(extent.width, extent.height), {}, sprites.at(0).group};
    for (size_t i = 0; i < sprites.size(); ++i) {
        const engine::Bitmap& picture = sprites[i].picture;
        atlas.picture.Copy(picture.Extruded(kMargin), boxes[i].x, boxes[i].y);
        engine::SpriteInfo& info = atlas.sprites.emplace_back(sprites[i].sprites.at(0));
        info.area = {boxes[i].x + kMargin, boxes[i].y + kMargin, picture.Width(), picture.Height()};
    }
    return atlas;
}

}  // namespace pack
