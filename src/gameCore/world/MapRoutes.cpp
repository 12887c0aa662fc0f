#include "gameCore/data/Route.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/loot/GameLootList.h"
#include "gameProtocal/tyrsk/GroundItems.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "gameProtocal/tyrsk/map/Map.h"

namespace tyrsk::routes {

ROUTE(map::NET_S2C_sync_map_trigger) {
    if (GameScene* scene = GameScene::Current()) scene->AddMapConnect(msg);
}

ROUTE(map::NET_SIS_role_map_trigger) {
    if (GameScene::Current()) Refused("E_Map", msg.dwError);
}

ROUTE(map::NET_S2C_tvt_map_center_pos) {
    if (GameScene* scene = GameScene::Current()) scene->AddRedSafeArea(msg);
}

ROUTE_PASSING_ON(NET_SIS_posthouse) {
    Refused("E_Dak", msg.dw_error_code);
}

// Items on the ground

ROUTE(NET_SIS_synchronize_item) {
    if (GameScene* scene = GameScene::Current()) scene->LootList->SyncLootItem(msg);
}

ROUTE(NET_SIS_role_ground_item_disappear) {
    if (GameScene* scene = GameScene::Current()) scene->LootList->SyncLootItem(msg);
}

ROUTE(NET_SIS_role_pickup_item) {
    Refused("E_Pick", msg.dw_error_code);
}

}  // namespace tyrsk::routes
