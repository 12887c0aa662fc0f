#include "engine/render/AreaAllocator.h"

#include <algorithm>
#include <climits>

namespace engine {

AreaAllocator::AreaAllocator(int width, int height) : root(new Part{{0, 0, width, height}}) {
    SetFree(*root);
}

std::optional<PixelRect> AreaAllocator::Allocate(int width, int height) {
    FreePart* best = nullptr;
    int leastSpare = INT_MAX;
    for (FreePart& candidate : freeParts) {
        const int spare = std::min(candidate.width - width, candidate.height - height);
        if (spare < 0 || spare >= leastSpare) continue;
        best = &candidate;
        leastSpare = spare;
    }
    if (!best) return std::nullopt;

    const FreePart found = std::exchange(*best, freeParts.back());
    freeParts.pop_back();
    found.part->isFree = false;
    // Choose the first cut so that the larger remaining area stays in one piece.
    Part& strip = found.width - width > found.height - height ? Cut(*found.part, width, found.height)
                                                              : Cut(*found.part, found.width, height);
    Part& used = Cut(strip, width, height);
    usedByCorner[{used.area.x, used.area.y}] = &used;
    return used.area;
}

void AreaAllocator::Release(const PixelRect& area) {
    Part* part = usedByCorner.extract({area.x, area.y}).mapped();
    while (Part* whole = part->whole) {
        const Part* other = (part == whole->first.get() ? whole->rest : whole->first).get();
        if (!other->isFree) break;
        freeParts.erase(std::ranges::find(freeParts, other, &FreePart::part));
        whole->first.reset();
        whole->rest.reset();
        part = whole;
    }
    SetFree(*part);
}

AreaAllocator::Part& AreaAllocator::Cut(Part& part, int width, int height) {
    const auto [x, y, wholeWidth, wholeHeight] = part.area;
    if (width == wholeWidth && height == wholeHeight) return part;
    const PixelRect rest = width < wholeWidth ? PixelRect{x + width, y, wholeWidth - width, height}
                                              : PixelRect{x, y + height, width, wholeHeight - height};
    part.first.reset(new Part{{x, y, width, height}, &part});
    part.rest.reset(new Part{rest, &part});
    SetFree(*part.rest);
    return *part.first;
}

void AreaAllocator::SetFree(Part& part) {
    part.isFree = true;
    freeParts.push_back({part.area.width, part.area.height, &part});
}

}  // namespace engine
