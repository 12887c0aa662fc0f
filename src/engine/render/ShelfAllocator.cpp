#include "engine/render/ShelfAllocator.h"

#include <algorithm>
#include <climits>

namespace engine {
namespace {

constexpr int kHeightStep = 8;

}  // namespace

ShelfAllocator::ShelfAllocator(int width, int height) : areaWidth(width), shelves{{0, height, {{0, width}}}} {}

std::optional<PixelRect> ShelfAllocator::Allocate(int width, int height) {
    if (width > areaWidth) return std::nullopt;
    const int shelfHeight = (height + kHeightStep - 1) / kHeightStep * kHeightStep;
    Shelf* shelf = FindUsedShelf(width, height, shelfHeight + shelfHeight / 2);
    if (!shelf) shelf = OpenShelf(shelfHeight);
    if (!shelf) shelf = FindUsedShelf(width, height, INT_MAX);
    if (!shelf) return std::nullopt;

    const auto gap = std::ranges::find_if(shelf->gaps, [&](const Gap& g) { return g.width >= width; });
    const PixelRect area{gap->x, shelf->y, width, height};
    *gap = {gap->x + width, gap->width - width};
    if (gap->width == 0) shelf->gaps.erase(gap);
    return area;
}

void ShelfAllocator::Release(const PixelRect& area) {
    Shelf& shelf = *std::ranges::lower_bound(shelves, area.y, {}, &Shelf::y);
    auto& gaps = shelf.gaps;
    const auto gap = gaps.insert(std::ranges::lower_bound(gaps, area.x, {}, &Gap::x), {area.x, area.width});
    const auto joinWithNext = [&](std::vector<Gap>::iterator left) {
        if (left + 1 == gaps.end() || left->x + left->width != left[1].x) return;
        left->width += left[1].width;
        gaps.erase(left + 1);
    };
    joinWithNext(gap);
    if (gap != gaps.begin()) joinWithNext(gap - 1);
    if (IsUnused(shelf)) MergeUnusedShelves();
}

bool ShelfAllocator::IsUnused(const Shelf& shelf) const {
    return shelf.gaps.size() == 1 && shelf.gaps[0].width == areaWidth;
}

ShelfAllocator::Shelf* ShelfAllocator::FindUsedShelf(int width, int minHeight, int maxHeight) {
    Shelf* best = nullptr;
    for (Shelf& shelf : shelves) {
        if (shelf.height < minHeight || shelf.height > maxHeight || IsUnused(shelf)) continue;
        if (best && best->height <= shelf.height) continue;
        if (std::ranges::any_of(shelf.gaps, [&](const Gap& gap) { return gap.width >= width; })) best = &shelf;
    }
    return best;
}

ShelfAllocator::Shelf* ShelfAllocator::OpenShelf(int height) {
    auto shelf = std::ranges::find_if(shelves, [&](const Shelf& s) { return IsUnused(s) && s.height >= height; });
    if (shelf == shelves.end()) return nullptr;
    if (shelf->height > height) {
        Shelf rest{shelf->y + height, shelf->height - height, shelf->gaps};
        shelf->height = height;
        shelf = shelves.insert(shelf + 1, std::move(rest)) - 1;
    }
    return &*shelf;
}

void ShelfAllocator::MergeUnusedShelves() {
    for (size_t i = shelves.size() - 1; i > 0; --i) {
        if (!IsUnused(shelves[i]) || !IsUnused(shelves[i - 1])) continue;
        shelves[i - 1].height += shelves[i].height;
        shelves.erase(shelves.begin() + ptrdiff_t(i));
    }
}

}  // namespace engine
