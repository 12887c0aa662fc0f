#pragma once

#include <cstdint>
#include <memory>

#include "gameBase/Prelude.h"

namespace tyrsk {

class GameItemGrid;

/// The item that lay in a slot, for whatever acts on it later. A sort may meanwhile put another item into that slot.
class HeldItem {
public:
    HeldItem() = default;
    explicit HeldItem(std::shared_ptr<GameItemGrid> slot);

    /// The slot that holds the item now. Null once it has left its container.
    std::shared_ptr<GameItemGrid> Find() const;

    int64_t Serial() const { return serial; }

    bool operator==(const HeldItem&) const = default;

private:
    std::shared_ptr<GameItemGrid> slot;
    int64_t serial = 0;
};

}  // namespace tyrsk
