#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/OrderedMap.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameCore/world/scene/loot/GameLootItem.h"

namespace tyrsk {

struct NET_SIS_role_ground_item_disappear;

/// The items on the ground of the current map, which are its node's children.
class GameLootList : public Component {
public:
    /// For a known serial only the owner and the team change.
    void SyncLootItem(const NET_SIS_synchronize_item& data);
    void SyncLootItem(const NET_SIS_role_ground_item_disappear& data);
    /// Null when there is none.
    GameLootItem* GetLootItem(int64_t lootItemId) const;
    void RemoveLootItem(int64_t lootItemId);

    /// By serial, in the order of their coming.
    OrderedMap<int64_t, Ref<GameLootItem>> lootsDic;

private:
    void OnUpdate() override;
    GameLootItem* SpawnLootItem();
};

/// Items that have gone wait under an inactive node that outlives the map.
class GameLootItemPool : public Singleton<GameLootItemPool> {
public:
    /// The item parked last, now at the origin of `mountNode`; null when none is parked.
    GameLootItem* Pick(Node* mountNode);
    void Put(GameLootItem* e);

private:
    Ref<Node> Trans;
};

}  // namespace tyrsk
