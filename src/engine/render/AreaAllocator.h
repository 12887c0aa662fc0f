#pragma once

#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/render/Bitmap.h"

namespace engine {

/// Allocates rectangles in an area and frees them again. Each is cut from a corner of the free part that it fits best.
/// Two parts that were cut apart are merged when both are free.
class AreaAllocator {
public:
    AreaAllocator(int width, int height);

    /// Returns nothing when there is not enough space.
    std::optional<PixelRect> Allocate(int width, int height);
    void Release(const PixelRect& area);

private:
    struct Part {
        PixelRect area;
        Part* whole = nullptr;
        std::unique_ptr<Part> first, rest;  ///< either both exist, or neither
        bool isFree = false;
    };
    /// A free part with a copy of its size, so that the search only reads one array.
    struct FreePart {
        int width, height;
        Part* part;
    };

    /// Cuts the part in two, unless it already has the given size. Returns the part of that size, and frees the other.
    /// `width` or `height` must be equal to that of the whole part.
    Part& Cut(Part& part, int width, int height);
    void SetFree(Part& part);

    std::unique_ptr<Part> root;
    std::vector<FreePart> freeParts;
    std::map<std::pair<int, int>, Part*> usedByCorner;
};

}  // namespace engine
