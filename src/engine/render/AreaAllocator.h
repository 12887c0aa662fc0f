#pragma once

#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/render/Bitmap.h"

namespace engine {

/// Hands out rectangles of an area and takes them back. Each is cut from the corner of the free part that it fits
/// best, and two free parts that were cut apart grow together again.
class AreaAllocator {
public:
    AreaAllocator(int width, int height);

    /// Empty when there is no room.
    std::optional<PixelRect> Allocate(int width, int height);
    void Release(const PixelRect& area);

private:
    struct Part {
        PixelRect area;
        Part* whole = nullptr;
        std::unique_ptr<Part> first, rest;  ///< both or neither
        bool isFree = false;
    };
    /// With a copy of the size, so that the search reads one array.
    struct FreePart {
        int width, height;
        Part* part;
    };

    /// Keeps so much of the part and frees the rest. One of the two measures is the part's own.
    Part& Cut(Part& part, int width, int height);
    void SetFree(Part& part);

    std::unique_ptr<Part> root;
    std::vector<FreePart> freeParts;
    std::map<std::pair<int, int>, Part*> usedByCorner;
};

}  // namespace engine
