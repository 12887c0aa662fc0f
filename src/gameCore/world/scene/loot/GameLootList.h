#pragma once

#include <cstdint>

#include "Zevrin.CoreModule/OrderedMap.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameCore/world/scene/loot/GameLootItem.h"

namespace tyrsk {

struct NET_SIS_role_ground_item_disappear;

/// The items on the ground of the current map. They are the children of its node.
class GameLootList : public Component {
public:
    /// Adds an item. If its serial number is already known, updates only the owner and the team.
    void SyncLootItem(const NET_SIS_synchronize_item& data);
    void SyncLootItem(const NET_SIS_role_ground_item_disappear& data);
    /// Returns null when there is no such item.
    GameLootItem* GetLootItem(int64_t lootItemId) const;
    void RemoveLootItem(int64_t lootItemId);

    /// By serial number, in the order of arrival.
    OrderedMap<int64_t, Ref<GameLootItem>> lootsDic;

private:
    void OnUpdate() override;
    GameLootItem* SpawnLootItem();
};

/// Keeps removed items for reuse, under an inactive node that exists across maps.
class GameLootItemPool : public Singleton<GameLootItemPool> {
public:
    /// Takes the newest item of the pool and moves it to the origin of `mountNode`. Returns null when the pool is
    /// empty.
    GameLootItem* Pick(Node* mountNode);
    void Put(GameLootItem* e);

private:
    Ref<Node> Trans;
};

}  // namespace tyrsk
