#include "gameCore/world/scene/loot/GameLootItem.h"

#include "Zevrin.CoreModule/Logger.h"
#include "engine/render/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Declare.h"
#include "gameBase/archives/ABObjectPool.h"
#include "gameBase/archives/SpriteAtlasMgr.h"
#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/world/entity/overlays/HeadText.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/LayerHelper.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"
#include "gameProtocal/tyrsk/GroundItems.h"

namespace tyrsk {
namespace {

/// The camera looks straight down, so only an offset in z moves the name away from the model.
constexpr Vec3 kNameLift{0, 0, 0.54f};
constexpr float kDropHeight = 50;
constexpr float kDropDistance = 100;
constexpr int kIconSortingOrder = 50;

DateTime UtcOrNever(int32_t packedDate) {
    return packedDate != 0 ? ServerTime::ConvertToUTCTime(packedDate) : DateTime::MinValue();
}

}  // namespace

COMPONENT(GameLootItemIcon, Component) {}

void GameLootItem::Init(const NET_SIS_synchronize_item& data) {
    Trans->SetName(std::to_string(data.n64_serial));
    n64_serial = data.n64_serial;
    tmplID = data.dw_data_id;
    itemTmpl = config::ItemTmpl::Find(tmplID);
    num = data.n_num;
    quality = data.byQuality;
    exclusive = data.bExclusive != 0;
    bestEquip = data.bBestEquip != 0;
    pickUpTime = UtcOrNever(data.dwPickUpTime);
    showTime = UtcOrNever(data.dwShowTime);
    InitPosition(data.vPos0, data.vPos2);
    ApplyData(data);
    if (!itemTmpl) return Logger::Error("The item {0} on the ground has the unknown template {1}", n64_serial, tmplID);
    ShowHeadInfo();
    UpdateModel();
}

void GameLootItem::ApplyData(const NET_SIS_synchronize_item& data) {
    SetOwnerID(data.dwOwnerID);
    SetTeamId(data.dwTeamID);
}

bool GameLootItem::IsBelongToPlayer() const {
    if (ownerID == 0 && teamID == 0) return true;
    return Cache<RoleRegion>().RoleDatas().contains(ownerID) ||
           (teamID != 0 && teamID == Cache<RoleRegion>().playerTeamId());
}

void GameLootItem::OnRemoteRemoved() {
    n64_serial = 0;
    ReleaseModel();
    HideHeadInfo();
    // Also cancels a running load, because its model must not appear on the next item that uses this object.
    Renew();
}

void GameLootItem::InitPosition(float x, float z) {
    Vec3 position{x, 0, z};
    gridCenterPosition = position;
    if (GAMECFG::Instance().enable3DMode) {
        const Ray down{{x, kDropHeight, z}, {0, -1, 0}};
        if (const auto hit = Physics::Raycast(down, kDropDistance, LayerHelper::groundLayerMask)) {
            gridCenterPosition = position = hit->point;
        }
    } else if (const GameScene* scene = GameScene::Current(); scene && scene->TileMap) {
        gridCenterPosition = scene->TileMap->GetGridCenterPosition(x, z);
    }
    Trans->SetLocalPosition(position);
}

void GameLootItem::ShowHeadInfo() {
    HeadTextPool* const pool = HeadTextPool::Instance();
    if (headInfo || !pool) return;
    headInfo = pool->Aquire();
    headInfo->InitShow(itemTmpl->name, Constants::ItemQualityColors[quality],
                       float(GAMECFG::Instance().headTextSizeLoot));
    headInfo->InitPosition(Trans, NamePositionOffset + kNameLift);
}

void GameLootItem::HideHeadInfo() {
    if (HeadTextPool* pool = HeadTextPool::Instance()) pool->Recycle(headInfo.Get());
    headInfo = nullptr;
}

void GameLootItem::UpdateModel() {
    ReleaseModel();
    ABObjectPool::Instance().Load(Format("items/{0}", itemTmpl->modeId), this,
                                  [this](Node* go, const std::string&) { return OnLoadFinish(go); });
}

bool GameLootItem::OnLoadFinish(Node* go) {
    if (!go) return false;
    Model = go;
    go->SetParent(Trans);
    go->SetLocalPosition(Vec3(0));
    go->SetLocalRotation(kNoRotation);
    go->SetLocalScale(1);
    if (auto* icon = go->FindInChildren<GameLootItemIcon>()) icon->SetIcon(itemTmpl->icon);
    return true;
}

void GameLootItem::ReleaseModel() {
    ABObjectPool::TryRecycleOrDestory(Model.Get());
    Model = nullptr;
}

void GameLootItemIcon::SetIcon(int32_t icon) {
    auto* renderer = GetNode()->Require<SpriteRenderer>();
    renderer->sprite = SpriteAtlasMgr::InitInstance().GetSprite("icons_atlas_item", icon);
    renderer->SetSortingOrder(kIconSortingOrder);
}

}  // namespace tyrsk
