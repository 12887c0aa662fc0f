#pragma once

#include <cstdint>
#include <memory>

#include "gameBase/Prelude.h"

namespace tyrsk {

class GameItemGrid;

/// Remembers the item of a slot for a later action, because sorting may put another item into the slot.
class HeldItem {
public:
    HeldItem() = default;
    explicit HeldItem(std::shared_ptr<GameItemGrid> slot);

    /// Returns the slot that holds the item now, or null when the item has left its container.
    std::shared_ptr<GameItemGrid> Find() const;

    int64_t Serial() const { return serial; }

    bool operator==(const HeldItem&) const = default;

private:
    std::shared_ptr<GameItemGrid> slot;
    int64_t serial = 0;
};

}  // namespace tyrsk
