#pragma once

#include <map>

#include "sandbox/items/Item.h"
#include "sandbox/world/Role.h"

namespace sandbox {

/// A family's bag and warehouse, and what its members wear. Every change made through it reaches the client.
/// An item with `bLock` lies on a stall: it is not counted, taken, stacked on, or found by its container.
class Inventory {
public:
    static constexpr int16_t kBagSize = 144;
    static constexpr int16_t kWareSize = 60;

    /// Where an item lies: an `EICT_` container, and for equipment the wearer, 0 being the leader.
    struct Place {
        int32_t container;
        int16_t index;
        int32_t heroId = 0;
    };

    /// Of any member of the family.
    static Inventory& Of(Role& role);

    // The bag. Giving and taking happen whole or not at all.

    bool Give(int32_t tmplId, int32_t count = 1);
    bool Give(const Item& item);
    bool Take(int32_t tmplId, int32_t count = 1);
    int32_t Count(int32_t tmplId) const;
    bool HasRoomFor(int32_t tmplId, int32_t count = 1) const;
    int32_t FreeSlots() const;

    // Single items

    /// Wherever it lies, or only in that container. Null when it is not there.
    Item* Find(int64_t serial);
    Item* Find(int64_t serial, int32_t container);
    Item* At(Place place);
    /// In the order of their slots.
    std::vector<Item*> In(int32_t container, int32_t heroId = 0);
    std::vector<Item*> WornBy(const Role& member);
    std::optional<Place> FreePlace(int32_t container) const;
    static int16_t SizeOf(int32_t container);

    /// The item is gone once its count is used up.
    void Consume(Item& item, int32_t count);
    /// Changes places with whatever lies there.
    void Move(Item& item, Place to);
    /// Adds an item without telling the client, for a caller whose own answer does that.
    Item& Put(Item item, Place place);
    /// Joins the part-filled stacks of a container.
    void Stack(int32_t container);

    void SendAll();
    /// Of the leader's items there.
    int16_t Weight(int32_t container);

private:
    void TopUp(Item& stack, int32_t count);
    void Announce(const Item& item);
    void Changed(int32_t tmplId, int32_t change);

    Role* leader = nullptr;
    std::map<int64_t, Item> items;
};

/// The bag of this leader holds more of an item, or with a negative `change` fewer.
struct BagChanged {
    Role& role;
    int32_t tmplId;
    int32_t change;
};

/// This member of a family has put something on or taken it off.
struct EquipmentChanged {
    Role& wearer;
};

}  // namespace sandbox
