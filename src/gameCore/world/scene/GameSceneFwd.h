#pragma once

// Forward declarations for GameScene.h

namespace config {
struct SceneTmpl;
}

namespace engine {
class Camera;
class Scene;
}  // namespace engine

namespace tyrsk {

class CEntity;
class CPlayerEntity;
class GameBuildingNode;
class GameLootItem;
class GameLootList;
class GameRedSafeAreaShow;
class GameScene;
class GameTilemap;
class SmallMap;
class SVRCamera;
class VisualFieldEntity;
struct GridCoord;
struct TeamInvitationRoleData;

struct BaseRoleSync;
struct NET_S2C_Skill_Bullet;
struct NET_SIS_get_remote_creature_state;
struct NET_SIS_goto_new_map;
struct tagRemoteRoleData;

namespace map {
struct NET_S2C_sync_map_trigger;
struct NET_S2C_tvt_map_center_pos;
struct tag_map_trigger_info;
}  // namespace map

}  // namespace tyrsk
