#pragma once

#include <optional>
#include <vector>

#include "engine/render/Bitmap.h"

namespace engine {

/// Hands out rectangles of an area in rows of like height, from y = 0 up, and takes them back.
class ShelfAllocator {
public:
    ShelfAllocator(int width, int height);

    /// Empty when there is no room.
    std::optional<PixelRect> Allocate(int width, int height);
    void Release(const PixelRect& area);

private:
    struct Gap {
        int x, width;
    };
    struct Shelf {
        int y, height;
        std::vector<Gap> gaps;  ///< left to right, never touching
    };

    bool IsUnused(const Shelf& shelf) const;
    Shelf* FindUsedShelf(int width, int minHeight, int maxHeight);
    Shelf* OpenShelf(int height);
    void MergeUnusedShelves();

    int areaWidth;
    std::vector<Shelf> shelves;  ///< bottom to top, covering the whole area
};

}  // namespace engine
