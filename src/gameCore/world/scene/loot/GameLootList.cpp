#include "gameCore/world/scene/loot/GameLootList.h"

#include <cmath>
#include <ranges>

#include "Zevrin.CoreModule/Logger.h"
#include "gameCore/world/entity/overlays/HeadText.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/cameras/SVRCamera.h"
#include "gameProtocal/tyrsk/GroundItems.h"

namespace tyrsk {

void GameLootList::SyncLootItem(const NET_SIS_synchronize_item& data) {
    if (const auto* known = lootsDic.Find(data.n64_serial)) return (*known)->ApplyData(data);
    if (!std::isfinite(data.vPos0) || !std::isfinite(data.vPos2)) {
        return Logger::Error("The item {0} on the ground has no place", data.n64_serial);
    }
    GameLootItem* item = SpawnLootItem();
    lootsDic[data.n64_serial] = item;
    item->Init(data);
}

void GameLootList::SyncLootItem(const NET_SIS_role_ground_item_disappear& data) {
    for (const int64_t serial : data.n64_serial | std::views::reverse) RemoveLootItem(serial);
}

GameLootItem* GameLootList::GetLootItem(int64_t lootItemId) const {
    const auto* item = lootItemId != 0 ? lootsDic.Find(lootItemId) : nullptr;
    return item ? item->Get() : nullptr;
}

void GameLootList::RemoveLootItem(int64_t lootItemId) {
    const auto found = lootsDic.find(lootItemId);
    if (found == lootsDic.end()) return;
    GameLootItem& item = *found->second;
    lootsDic.erase(found);
    item.OnRemoteRemoved();
    GameLootItemPool::Instance().Put(&item);
}

GameLootItem* GameLootList::SpawnLootItem() {
    GameLootItem* pooled = GameLootItemPool::Instance().Pick(GetNode());
    return pooled ? pooled : Node::Create({}, GetNode())->Add<GameLootItem>();
}

void GameLootList::OnUpdate() {
    const GameScene* scene = GameScene::Current();
    if (!scene || !scene->SceneCamera) return;
    const Quat& rotation = scene->SceneCamera->mTrans->LocalRotation();
    for (const auto& [serial, item] : lootsDic) {
        if (item->headInfo) item->headInfo->UpdateRotation(rotation);
    }
}

GameLootItem* GameLootItemPool::Pick(Node* mountNode) {
    if (!Trans || Trans->ChildCount() == 0) return nullptr;
    Node* node = Trans->Child(Trans->ChildCount() - 1);
    node->SetParent(mountNode);
    node->SetLocalPosition(Vec3(0));
    return node->Get<GameLootItem>();
}

void GameLootItemPool::Put(GameLootItem* e) {
    if (!Trans) {
        Trans = Node::Create("__LootItemPool");
        Trans->SetActive(false);
        Trans->KeepAcrossScenes();
    }
    e->Trans->SetParent(Trans.Get());
}

}  // namespace tyrsk
