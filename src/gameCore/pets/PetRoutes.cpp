/*
 * Handles the server's messages about pets. Where a message carries an error code, the route
 * checks it first; on success the cached regions take in the data, and then the scene or the
 * windows are told. That order matters, because calls such as OnFamilyRecord and OnUpdateActorName
 * pass only an id and not the new data.
 */
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/constants/RoleCodes.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/PetRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/pets/PetPreviewView.h"
#include "gameCore/pets/PetView.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/MessageBox.h"
#include "gameCore/world/entity/CEntity.h"
#include "gameCore/world/player/hud/TargetHeadPanel.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/HeroContract.h"
#include "gameProtocal/tyrsk/hero/Hero.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk::routes {
namespace {

/// Returns whether the code is an error. Shows the error in a message box, not as a tip.
bool RefusedInBox(int32_t code) {
    if (code != 0) MessageBox::Show(StringConfig::GetValue("E_Hero", code));
    // Any code but 0 is an error here, negative ones included.
    return code != 0;
}

}  // namespace

ROUTE(pet::NET_SIS_init_all_pet_info) {
    Cache<RoleRegion>().InitRoleAttData(msg);
    GameScene* scene = GameScene::Current();
    // Without a scene the loop ends at once, but the records have already been stored.
    for (size_t i = 0; scene && i < msg.sInfo.size(); ++i) scene->OnFamilyRecord(msg.sInfo[i].baseRole.dwId);
}
ROUTE(pet::NET_SIS_add_pet) {
    Cache<PetRegion>().UpdatePetInfo(msg);
    if (GameScene* scene = GameScene::Current()) scene->OnFamilyRecord(msg.sInfo.baseRole.dwId);
}
ROUTE(pet::NET_SIS_delete_pet) {
    Cache<RoleRegion>().RemoveRoleData(msg.dwPetID);
}
ROUTE(hero::NET_S2C_hero_all_skill) {
    Cache<PetRegion>().UpdatePetInfo(msg);
}
ROUTE(hero::NET_S2C_hero_att_change) {
    Cache<PetRegion>().UpdatePetInfo(msg);
}
ROUTE(hero::NET_S2C_hero_dead) {
    Cache<PetRegion>().OnPetDead(msg.dwHeroId, msg.dwReviveTime);
}
ROUTE(hero::NET_S2C_hero_reset) {
    RefusedInBox(msg.nError);
}
ROUTE(hero::NET_S2C_hero_learn_skill) {
    RefusedInBox(msg.nError);
}
ROUTE(hero::NET_S2C_hero_remove) {
    RefusedAboveZero("E_Hero", msg.nError);
}

ROUTE(pet::NET_SIS_pet_start_fighting) {
    if (RefusedInBox(msg.dwError)) {
        if (auto* view = GameUI::Loaded<PetView>()) view->RefreshState();  // resets the fight switch
        return;
    }
    const auto role = Cache<RoleRegion>().GetRoleData(msg.dwPetId);
    // Compares the stored state with the new one, so it has to come before OnPetStatusChanged
    // passes the new state on. It is true only when the pet goes from EHS_Fight or higher to a
    // lower state, and false if no role is stored.
    const bool isDismissed = role && role->eFightState >= Constants::EHS_Fight && msg.eState < Constants::EHS_Fight;
    Cache<PetRegion>().OnPetStatusChanged(msg);
    if (const auto ui = GameUI::Instance(); ui && ui->targetHeadPanel) ui->targetHeadPanel->Refresh();
    CEntity* unit = GameScene::FindUnit(msg.dwPetId);
    if (!unit) return;
    // If the pet's unit is a player entity, control is set to the player's own role, and no patrol
    // is started.
    if (unit->AsPlayer()) {
        GameScene::Current()->SetControllActor(Cache<RoleRegion>().playerRoleId());
    } else if (isDismissed && GameScene::Current()->IsInHomeScene()) {
        unit->StartAutoPartrol(EntityActionState::Move);  // the server no longer moves it
    }
}

ROUTE(hero::NET_S2C_hero_change_name) {
    if (RefusedInBox(msg.nError)) return;
    Cache<RoleRegion>().ChangeName(msg);
    if (GameScene* scene = GameScene::Current()) scene->OnUpdateActorName(msg.dwHeroId);
}

ROUTE(hero::NET_S2C_hero_compose) {
    if (RefusedInBox(msg.nError)) return;
    if (auto* view = GameUI::Loaded<PetView>()) view->OnCombineSucccess();
    // Passes the id and not a record, so the preview waits for the new pet if the list does not
    // have it yet.
    PetPreviewView::Show(msg.dwHeroId);
}

ROUTE(pet::NET_S2C_capture_pet_fail) {
    if (const auto ui = GameUI::Instance()) ui->ShowPetCatchingFailed();
}

ROUTE(hero::NET_S2C_look_hero_info) {
    if (!RefusedAboveZero("E_Hero", msg.nError)) PetPreviewView::Show(msg.sInfo);
}

ROUTE(S2C_LifeHeroContract) {
    if (RefusedAboveZero("E_Hero", msg.nError)) return;
    TipKey("MonsterBindSuccess");
    if (const auto role = Cache<RoleRegion>().GetRoleData(msg.dwHeroId)) {
        // The OR adds ES_Bind and keeps the flags that are already set.
        Cache<RoleRegion>().UpdateRoleSpecialState(role->dwId, role->dwSpecialState | Constants::ES_Bind);
    }
}

}  // namespace tyrsk::routes
