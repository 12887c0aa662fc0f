#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Zevrin.CoreModule/Any.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "Zevrin.CoreModule/Random.h"
#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/scene/GameMapConnect.h"
#include "gameCore/world/scene/GameSceneFrameUpdatedData.h"
#include "gameCore/world/scene/GameSceneFwd.h"
#include "gameCore/world/scene/areas/RedSafeArea.h"

namespace tyrsk {

/// The world of the current map: its units, the controlled unit, the camera, the walk grid, and the items on the
/// ground. It updates the units and the camera once a frame, and is destroyed with the engine's scene.
///
///     if (GameScene* scene = GameScene::Current()) scene->GetUnit(id);
class GameScene : public Component {
public:
    GameScene();
    ~GameScene() override;

    /// Null when no map is loaded.
    static GameScene* Current();
    /// The controlled unit of the current map. Null without a map or a controlled unit.
    static CPlayerEntity* CurrentPlayer();
    /// Returns a unit of the current map. Null without a map or such a unit.
    static CEntity* FindUnit(int32_t unitId);
    /// If the map forbids some functions (SceneTmpl::unusable), shows a tip and returns true.
    static bool RefusesUse();

    /// Sets up the world after GameSceneLoader has loaded the map. `context` is the NET_SIS_goto_new_map message.
    /// Errors are logged.
    static void InitSceneScript(Scene& scene, const Any& context);

    // Units (GameSceneUnits.cpp)

    /// Returns a blank unit, which is not in `unitsDic` yet.
    CEntity* SpawnActor();
    /// Both update the unit if it already exists, and ignore the controlled unit. Exception: while the player controls
    /// the leader only because a disciple's record is missing, the leader is still updated.
    void AddUnit(const NET_SIS_get_remote_creature_state& msg);
    void AddUnit(const tagRemoteRoleData& data);
    void RemoveUnit(int32_t uid);
    /// Called when the record of a disciple or a pet arrives. Its unit may already be on the map.
    void OnFamilyRecord(int32_t roleId);
    /// Both return null when there is no such unit.
    CEntity* GetUnit(int32_t unitId) const;
    CEntity* FindNpcByNpcTmplId(int32_t npcTmplId) const;
    void OnActorSpouseIdChanged(int32_t uid, int32_t newSpouseId);

    // The controlled unit (GameSceneControl.cpp)

    /// Gives the player control of the role `reportedRoleId`. Until that role's record arrives, the player controls the
    /// leader.
    void TryAddPlayerActor();
    /// Gives the player control of another role of the family, or of the leader again. Returns false and changes
    /// nothing for an unknown role.
    bool SetControllActor(int32_t roleID);
    void OnPlayActorTransport(const NET_SIS_goto_new_map& order);
    void SetCameraLookAt(Node* target);

    // Changes that the units apply in their next update

    void OnUpdateActorName(int32_t uid) { frameUpdatedData.updatedActorName.insert(uid); }
    void OnUpdateGuildName(int32_t guildId) { frameUpdatedData.updatedGuildName.insert(guildId); }
    void OnAllegianceChanged() { frameUpdatedData.allegianceChanged = true; }
    void OnShowSimpleAvatarChanged() { frameUpdatedData.showSimpleAvatarChanged = true; }

    // Queries (GameSceneQueries.cpp)

    bool IsInHomeScene() const;
    bool ContainsPosthouse(int32_t posthouseId) const;
    bool IsBlock(GridCoord grid) const;
    /// Sets `hit` to `position` when its cell is free, otherwise to the centre of a free cell nearby. Returns false if
    /// there is none, or if the map has no walk grid. A `distance` of 1 means 100 cells. Fractions are ignored.
    bool SamplePosition(const Vec3& position, Vec3& hit, float distance) const;
    /// Like SamplePosition, but returns (x, 0, z) when there is no free cell nearby.
    Vec3 ModifyGroundPosition(float x, float z, float maxDistance = 1) const;
    /// Moves each point to free ground, and removes points that have no free cell nearby.
    void ModifyGroundPositions(std::vector<Vec3>& points, float maxDistance) const;

    /// Both return the first matching unit that they find within the range, which may not be the nearest one.
    /// GetNearMonster only returns a unit whose template has a `bindingSkill`.
    CEntity* GetNearNpc(const Vec3& p, float areaRange) const;
    CEntity* GetNearMonster(const Vec3& p, float areaRange) const;
    /// Returns null if there is none. Skips the items whose serial numbers are keys of `ignoreItems`. With
    /// `containsOtherBelongItem`, also returns an item of another player after its `pickUpTime`.
    GameLootItem* GetNearestPickableItem(CPlayerEntity* player, float range,
                                         const std::unordered_map<int64_t, float>* ignoreItems,
                                         bool containsOtherBelongItem) const;
    /// Appends the main role of every other player on the map.
    void GetTeamInvitationRoleData(std::vector<TeamInvitationRoleData>& list) const;

    /// Whether the map has places where automatic fighting looks for monsters.
    bool HadFindMonsterPosition() const { return !findMonsterPosition.empty(); }
    /// Selects one of the least used places within `range` of `point`, and counts this as a use.
    bool RandomNextFindMonsterPosition(const Vec3& point, float range, Vec3& position);
    /// Adds several uses to the place at exactly `point`, so that other places are selected first.
    void AddFindMonsterPositionUseTimes(const Vec3& point);

    // Triggers, areas and bullets (GameScene.cpp)

    void AddMapConnect(const map::NET_S2C_sync_map_trigger& msg);
    void TryTriggerMapConnect();
    void AddRedSafeArea(const map::NET_S2C_tvt_map_center_pos& msg);
    void AddBullet(const NET_S2C_Skill_Bullet& msg);
    void RemoveBullet(int32_t dwID);
    /// Requests permission to enter or leave a cross-server map. `param` is the kind of map as a decimal number.
    void SendGotoCrossServMap(std::string_view param, std::string_view param2 = {});

    uint8_t SceneMode = 0;  ///< one of Constants::KSceneMode…
    int32_t SceneMapId = 0;
    uint8_t crossSceneType = 0;
    /// Set by InitSceneScript, and not null afterwards.
    const config::SceneTmpl* SceneTmpl = nullptr;
    /// The map's extent in world x and z.
    Rect SceneArea;

    Ref<SVRCamera> SceneCamera;
    OrderedMap<std::string, Ref<Camera>> cameraDic;
    /// The point that the camera follows.
    Ref<VisualFieldEntity> LookAtPoint;
    /// Empty in a scene without a walk grid.
    Ref<GameTilemap> TileMap;
    Ref<GameLootList> LootList;
    Ref<GameBuildingNode> BuildingListNode;
    /// The parent of the units in `unitsDic`, at the world's origin.
    Node* UnitListNode = nullptr;

    /// By unit id. Includes the controlled unit.
    OrderedMap<int32_t, Ref<CEntity>> unitsDic;
    std::vector<Ref<CEntity>> npcUnits;
    /// The controlled unit. Empty until the leader's record has arrived.
    Ref<CPlayerEntity> playerActor;
    /// The leader's unit while a disciple is controlled. The server's messages then move it like any other unit.
    Ref<CPlayerEntity> lastPlayerActor;

    std::vector<GameMapConnect> connectList;
    std::vector<RedSafeArea> redSafeAreaList;
    GameSceneFrameUpdatedData frameUpdatedData;
    /// Seconds between two calls of the hot-fix module's OnGameSceneUpdated. Not called unless this is above 0.
    float invokeHotFixOnGameSceneUpdatedInterval = -1;

private:
    struct FindMonsterPosition {
        Vec3 position;
        int32_t useTimes;
    };

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;

    // The steps of a load (GameSceneLoad.cpp)
    void Load(Scene& scene, const NET_SIS_goto_new_map& order);
    void InitCamera(Scene& scene);
    void InitTilemap(Scene& scene);
    void InitFindMonsterPositions();
    void InitMapViews(int32_t homeModel);
    void InitLookAtPoint();
    void InitBuildings();
    void SendLoadRequests() const;
    void AnnounceLoad(const NET_SIS_goto_new_map& order) const;

    // The steps of a frame (GameSceneLoop.cpp)
    void UpdateForceTime(float dt);
    SmallMap* BeginSmallMap();
    void UpdateUnits(float dt, SmallMap* smallMap);
    void UpdateRedSafeAreas(float dt);
    void UpdateHotFix(float dt);

    void SettleAtHome(CEntity& unit);
    void MarkFootprint(const CEntity& unit);
    void ClearFootprint(const CEntity& unit);
    void ReleaseUnit(CEntity& unit);
    bool TakeControlOf(int32_t roleId);
    void LeavePlayerActor();
    CPlayerEntity& AddOwnUnit(const BaseRoleSync& role);
    static void StoreEntryPosition(const Vec3& position);
    void FollowPlayer();

    std::unordered_map<int32_t, int32_t> npcActorIdDic;
    /// Where the footprint of each unit was marked. The unit may have moved when it is removed.
    std::unordered_map<int32_t, Vec3> footprints;
    /// The units to update in this frame. This is a copy, because an update may add or remove units.
    std::vector<CEntity*> unitWalk;
    std::vector<FindMonsterPosition> findMonsterPosition;
    Random random;
    Ref<GameRedSafeAreaShow> redSafeAreaShow;

    /// The role that is controlled according to the server. At first the role in the message that sends the player to
    /// the map (NET_SIS_goto_new_map). 0 also means the leader.
    int32_t reportedRoleId = 0;
    float curforceUpdateTime = 0;
    int32_t UpdateSmallMapWait = 0;
    float invokeHotFixOnGameSceneUpdatedWait = 50;
    Any invokeHotFixOnGameSceneUpdatedMethod;
};

}  // namespace tyrsk
