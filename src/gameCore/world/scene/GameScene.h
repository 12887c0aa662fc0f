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

/// The world of the current map: its units, the controlled player, the camera, the walk grid and what lies on the
/// ground. It runs all of them once a frame, and goes with its scene.
///
///     if (GameScene* scene = GameScene::Current()) scene->GetUnit(id);
class GameScene : public Component {
public:
    GameScene();
    ~GameScene() override;

    /// Null outside a map, and while the next one loads.
    static GameScene* Current();
    /// The controlled unit of the current map; null without either.
    static CPlayerEntity* CurrentPlayer();
    /// A unit of the current map; null without either.
    static CEntity* FindUnit(int32_t unitId);
    /// True, with a tip, on a map where some windows must not be used (SceneTmpl::unusable).
    static bool RefusesUse();

    /// The finish handler of GameSceneLoader; `context` is the NET_SIS_goto_new_map. A failure is logged.
    static void InitSceneScript(Scene& scene, const Any& context);

    // Units (GameSceneUnits.cpp)

    /// A blank unit that is not yet among the scene's.
    CEntity* SpawnActor();
    /// Both update a unit that is there already.
    void AddUnit(const NET_SIS_get_remote_creature_state& msg);
    void AddUnit(const tagRemoteRoleData& data);
    void RemoveUnit(int32_t uid);
    /// The record of a disciple or a pet has come, perhaps later than its unit.
    void OnFamilyRecord(int32_t roleId);
    /// Both give null when there is none.
    CEntity* GetUnit(int32_t unitId) const;
    CEntity* FindNpcByNpcTmplId(int32_t npcTmplId) const;
    void OnActorSpouseIdChanged(int32_t uid, int32_t newSpouseId);

    // The controlled player (GameSceneControl.cpp)

    /// Steers the role that the map was entered as, as soon as its record has arrived. Until then it is the leader.
    void TryAddPlayerActor();
    /// Steers another role of the family, or the own role again. False, with nothing changed, for an unknown role.
    bool SetControllActor(int32_t roleID);
    void OnPlayActorTransport(const NET_SIS_goto_new_map& order);
    void SetCameraLookAt(Node* target);

    // Notes that every unit applies in its next update

    void OnUpdateActorName(int32_t uid) { frameUpdatedData.updatedActorName.insert(uid); }
    void OnUpdateGuildName(int32_t guildId) { frameUpdatedData.updatedGuildName.insert(guildId); }
    void OnAllegianceChanged() { frameUpdatedData.allegianceChanged = true; }
    void OnShowSimpleAvatarChanged() { frameUpdatedData.showSimpleAvatarChanged = true; }

    // Queries (GameSceneQueries.cpp)

    bool IsInHomeScene() const;
    bool ContainsPosthouse(int32_t posthouseId) const;
    bool IsBlock(GridCoord grid) const;
    /// `position` itself when its cell is free, else the centre of a free cell nearby.
    bool SamplePosition(const Vec3& position, Vec3& hit, float distance) const;
    /// The same, but (x, 0, z) when no free cell is found.
    Vec3 ModifyGroundPosition(float x, float z, float maxDistance = 1) const;
    /// Drops the points for which no free cell is found.
    void ModifyGroundPositions(std::vector<Vec3>& points, float maxDistance) const;

    /// These two give some unit within the range, not the nearest; the monster is one that has a binding skill.
    CEntity* GetNearNpc(const Vec3& p, float areaRange) const;
    CEntity* GetNearMonster(const Vec3& p, float areaRange) const;
    /// `ignoreItems` is keyed by serial. Another's item counts, if asked for, once its protection has run out.
    GameLootItem* GetNearestPickableItem(CPlayerEntity* player, float range,
                                         const std::unordered_map<int64_t, float>* ignoreItems,
                                         bool containsOtherBelongItem) const;
    /// Appends every other player's role.
    void GetTeamInvitationRoleData(std::vector<TeamInvitationRoleData>& list) const;

    /// The places to which automatic fighting walks to look for monsters.
    bool HadFindMonsterPosition() const { return !findMonsterPosition.empty(); }
    /// One of the least used within `range` of `point`, which counts as a use.
    bool RandomNextFindMonsterPosition(const Vec3& point, float range, Vec3& position);
    /// Puts the place at exactly `point` far back in the order.
    void AddFindMonsterPositionUseTimes(const Vec3& point);

    // Triggers, areas and bullets (GameScene.cpp)

    void AddMapConnect(const map::NET_S2C_sync_map_trigger& msg);
    void TryTriggerMapConnect();
    void AddRedSafeArea(const map::NET_S2C_tvt_map_center_pos& msg);
    void AddBullet(const NET_S2C_Skill_Bullet& msg);
    void RemoveBullet(int32_t dwID);
    /// Asks to join the cross-server map whose kind `param` gives in decimal.
    void SendGotoCrossServMap(std::string_view param, std::string_view param2 = {});

    uint8_t SceneMode = 0;  ///< one of Constants::KSceneMode…
    int32_t SceneMapId = 0;
    uint8_t crossSceneType = 0;
    /// Never null.
    const config::SceneTmpl* SceneTmpl = nullptr;
    /// The map's extent in world x and z.
    Rect SceneArea;

    Ref<SVRCamera> SceneCamera;
    OrderedMap<std::string, Ref<Camera>> cameraDic;
    /// What the camera follows.
    Ref<VisualFieldEntity> LookAtPoint;
    /// Empty in a scene that has no walk grid.
    Ref<GameTilemap> TileMap;
    Ref<GameLootList> LootList;
    Ref<GameBuildingNode> BuildingListNode;
    /// The parent of every unit, at the world's origin.
    Node* UnitListNode = nullptr;

    /// By unit id, the controlled player included.
    OrderedMap<int32_t, Ref<CEntity>> unitsDic;
    std::vector<Ref<CEntity>> npcUnits;
    /// Empty until the leader's record has arrived.
    Ref<CPlayerEntity> playerActor;
    /// The player's own role while another is controlled. It replays the server's reports, like any other unit.
    Ref<CPlayerEntity> lastPlayerActor;

    std::vector<GameMapConnect> connectList;
    std::vector<RedSafeArea> redSafeAreaList;
    GameSceneFrameUpdatedData frameUpdatedData;
    /// Seconds between calls of the hot-fix module's OnGameSceneUpdated; off unless above 0.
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
    bool Steer(int32_t roleId);
    void LeavePlayerActor();
    CPlayerEntity& AddOwnUnit(const BaseRoleSync& role);
    static void RememberPlace(const Vec3& position);
    void FollowPlayer();

    std::unordered_map<int32_t, int32_t> npcActorIdDic;
    /// Where each unit's footprint was marked, since the unit may have moved by the time it goes.
    std::unordered_map<int32_t, Vec3> footprints;
    /// The units of this frame's walk, which may add and remove some.
    std::vector<CEntity*> unitWalk;
    std::vector<FindMonsterPosition> findMonsterPosition;
    Random random;
    Ref<GameRedSafeAreaShow> redSafeAreaShow;

    /// Whom the server takes for the steered role: first the one that the map's order names. 0 is the leader.
    int32_t reportedRoleId = 0;
    float curforceUpdateTime = 0;
    int32_t UpdateSmallMapWait = 0;
    float invokeHotFixOnGameSceneUpdatedWait = 50;
    Any invokeHotFixOnGameSceneUpdatedMethod;
};

}  // namespace tyrsk
