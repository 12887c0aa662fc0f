#pragma once

// Forward declarations for CEntity.h

namespace engine {
class CapsuleCollider;
class Collider;
struct PointerEvent;
}  // namespace engine

namespace config {
struct BuffTmpl;
struct SkillTmpl;
}  // namespace config

namespace tyrsk {

class AbstractBehaviour;
class AutoUseItemRules;
class CEntity;
class CPlayerEntity;
class FaBaoAction;
class GameAvatar;
class GameScene;
class GameTilemap;
class HeadText;
class SceneStallInfo;
struct GameSceneFrameUpdatedData;
struct SkillCastParam;

struct NET_SIS_avatar_equip;
struct NET_SIS_avatar_equip_change;
struct NET_SIS_change_creuture_adscription;
struct NET_SIS_change_pk_value;
struct NET_SIS_change_role_level;
struct NET_SIS_mutiple_remote_att_change;
struct NET_SIS_remote_role_guild_info_change;
struct NET_SIS_role_dead;
struct NET_SIS_role_hp_change;
struct NET_SIS_role_revive;
struct NET_SIS_role_title_change_broad;
struct NET_SIS_set_role_state;
struct NET_SIS_set_state;
struct NET_SIS_single_remote_att_change;
struct NET_SIS_skill;
struct NET_SIS_special_move;
struct NET_SIS_synchronize_stand;
struct NET_SIS_synchronize_walk;
struct tagBuffMsgInfo;
struct tagRemoteCreatureData;
struct tagRemoteRoleData;

namespace Game::PlayerActor::LogicStates {
class ActorAction;
class ActorWork;
}  // namespace Game::PlayerActor::LogicStates
using Game::PlayerActor::LogicStates::ActorAction;
using Game::PlayerActor::LogicStates::ActorWork;

namespace skill {
struct NET_SIS_skill_interrupt;
}

}  // namespace tyrsk
