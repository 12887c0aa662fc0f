// Handles events of other areas that concern the map and its units.
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/hud/TargetSelectShow.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/ProjectorShadow.h"
#include "gameCore/world/scene/cameras/SVRCamera.h"

namespace tyrsk {

ON(TeammateListed) {
    if (CEntity* unit = GameScene::FindUnit(event.roleId)) unit->ChangeTeamId(Cache<RoleRegion>().playerTeamId());
}

ON(AllegianceChanged) {
    if (GameScene* scene = GameScene::Current()) scene->OnAllegianceChanged();
    if (TargetSelectShow* ring = TargetSelectShow::Instance()) ring->RefreshColor();
}

ON(AutoQuestAccepted) {
    if (CPlayerEntity* player = GameScene::CurrentPlayer()) player->StartAutoQuest(&event.quest);
}

ON(ViewSettingChanged) {
    using enum ViewSettingChanged::Which;
    const PlayerSetting& setting = PlayerSetting::Instance();
    if (event.which == ShadowLevel) return ProjectorShadow::ActiveInstance(setting.realTimeShadowLevel != 0);
    GameScene* scene = GameScene::Current();
    if (!scene) return;
    if (event.which == Fov) scene->SceneCamera->ChangeDistanceByPercent(setting.fov * 0.01f);
    if (event.which == FreeCamera) scene->SceneCamera->SetFreeCamera(setting.freeCamera);
    if (event.which == SimpleAvatar) scene->OnShowSimpleAvatarChanged();
}

}  // namespace tyrsk
