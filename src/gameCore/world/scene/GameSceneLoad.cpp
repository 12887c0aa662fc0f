// Sets up the world of a map after its scene has loaded.
#include <ranges>

#include "Zevrin.CoreModule/Events.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/scene/Routine.h"
#include "gameBase/CTools.h"
#include "gameBase/HotFix.h"
#include "gameBase/net/NetManager.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameCore/data/guild/GuildMgr.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/data/regions/MapOrderRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/ui/GameAudioManager.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/world/entity/BuildingUnit.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/SceneTouch.h"
#include "gameCore/world/scene/VisualFieldEntity.h"
#include "gameCore/world/scene/areas/GameRedSafeAreaShow.h"
#include "gameCore/world/scene/cameras/SVR2DCamera.h"
#include "gameCore/world/scene/mapviews/SceneMapView.h"
#include "gameCore/world/scene/mapviews/SmallMap.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "gameProtocal/tyrsk/dulm/Formations.h"
#include "gameProtocal/tyrsk/dulm/Home.h"

namespace tyrsk {
namespace {

constexpr char kMainCamera[] = "MainCamera";
constexpr float kCameraSize = 3.6f;
constexpr float kMinCameraSize = 2.4f;
constexpr float kMaxCameraSize = 6;
constexpr int32_t kCameraHeight = 13;

/// The name of the way points where automatic fighting looks for monsters.
constexpr char kFindMonsterPoint[] = "1";
constexpr float kFindMonsterSnapDistance = 2;

/// Requests the player's guild, if there is one. First waits for the player's role record, which contains the guild's
/// id. On a new server, the map may load before the record arrives.
Routine AskForGuild() {
    co_await Until([] { return Cache<RoleRegion>().PlayerRoleAttData() != nullptr; });
    GuildMgr::Instance().SendInitLocalGuild();
}

}  // namespace

void GameScene::InitSceneScript(Scene& scene, const Any& context) {
    try {
        const auto* order = context.TryAs<NET_SIS_goto_new_map>();
        const auto* tmpl = order ? config::SceneTmpl::Find(order->dwMapID) : nullptr;
        if (!tmpl) return Logger::Error("The scene {0} was loaded for no known map", scene.Name());
        auto* gameScene = Node::Create(scene.Name())->Add<GameScene>();
        gameScene->SceneTmpl = tmpl;
        gameScene->Load(scene, *order);
    } catch (const std::exception& error) {
        Logger::Error(error);
    }
}

void GameScene::Load(Scene& scene, const NET_SIS_goto_new_map& order) {
    crossSceneType = order.byCrossType;
    SceneMapId = order.dwMapID;
    InitCamera(scene);
    InitTilemap(scene);
    redSafeAreaShow = CTools::FindInSceneRootObjects<GameRedSafeAreaShow>(scene);
    InitMapViews(order.byHomeModel);

    reportedRoleId = order.dwRoleId;
    TryAddPlayerActor();
    InitLookAtPoint();
    InitBuildings();
    SendLoadRequests();
    AnnounceLoad(order);
    GameAudioManager::Instance().UpdateBgmVolume();
}

void GameScene::InitCamera(Scene& scene) {
    Node* node = CTools::GetSceneRootObject(scene, kMainCamera);
    if (!node) {
        node = Node::Create(kMainCamera);
        node->SetRotation(Euler(SVR2DCamera::FOV_RotationX, SVR2DCamera::FOV_RotationY, 0));
    }
    Camera* camera = node->GetOrAdd<Camera>();
    camera->depth = -1;
    cameraDic[kMainCamera] = camera;

    auto* follower = node->GetOrAdd<SVR2DCamera>();
    follower->InitDistanceSetting(kCameraSize, kMinCameraSize, kMaxCameraSize);
    follower->ChangeDistanceByPercent(PlayerSetting::Instance().fov * 0.01f);
    follower->SetHeight(kCameraHeight);
    SceneCamera = follower;
}

void GameScene::InitTilemap(Scene& scene) {
    TileMap = CTools::FindInSceneRootObjects<GameTilemap>(scene);
    if (!TileMap) return Logger::Error("场景中未找到Tilemap节点!");
    TileMap->Init();
    SceneArea = TileMap->GetMapAreaRange();
    SceneCamera->InitOrthographicViewRange(SceneArea);
    InitFindMonsterPositions();
}

void GameScene::InitFindMonsterPositions() {
    for (const TilemapObjectData& object : TileMap->waypointObjects | std::views::reverse) {
        Vec3 position{};
        if (object.objectName == kFindMonsterPoint &&
            SamplePosition({object.x * kTilemapUnit, 0, object.y * kTilemapUnit}, position, kFindMonsterSnapDistance)) {
            findMonsterPosition.push_back({position, 0});
        }
    }
}

void GameScene::InitMapViews(int32_t homeModel) {
    if (SmallMap* smallMap = SmallMap::Instance()) smallMap->InitSceneInfo(*SceneTmpl, this, homeModel);
    if (auto* view = GameUI::Loaded<SceneMapView>()) view->InitSceneInfo(*SceneTmpl, this, homeModel);
}

void GameScene::InitLookAtPoint() {
    LookAtPoint = Node::Create("LookAtPoint")->Add<VisualFieldEntity>();
    LookAtPoint->Init(this);
    if (playerActor) LookAtPoint->SetLockTarget(playerActor->Trans);
    LookAtPoint->OnEntityUpdate(0);
    SetCameraLookAt(LookAtPoint->Trans);
}

void GameScene::InitBuildings() {
    if (TileMap) Raise(BuildingLayerWanted{*this});
    Cache<ForceRegion>().TryRequestForceData();
}

void GameScene::SendLoadRequests() const {
    NetManager::Send(NET_C2S_load_complete{});
    NetManager::Send(NET_SIC_get_all_map_npc{});
    NetManager::Send(dulm::C2S_GetZhenFa{});
    if (IsInHomeScene()) NetManager::Send(dulm::C2S_GetRemoteRoleHome{});
    ServerTime::Instance().RequestAdjustTime();
}

void GameScene::AnnounceLoad(const NET_SIS_goto_new_map& order) const {
    if (const auto ui = GameUI::Instance()) {
        ui->AfterGameSceneChanged(*SceneTmpl);
        ui->OnUpdateUiModeBySceneMode();
        ui->ShowLocatePlayerButton(false);
        if (!playerActor) ui->ShowQuitControllButton(false);
        if (ui->sceneTouch) ui->sceneTouch->Init();
    }
    RunRoutine(this, AskForGuild());
    const auto previous = Cache<MapOrderRegion>().PreGoToNewMapData();
    HotFix::Call("OnAfterGameSceneLoad", order.dwMapID, !previous, order.byCrossType,
                 previous ? previous->byCrossType : uint8_t{0});
}

}  // namespace tyrsk
