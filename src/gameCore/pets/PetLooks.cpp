/*
 * Turns a pet's record into the texts, numbers and table records that pet windows display.
 * MonsterOf and KindOf look in two tables with the same key, dwTypeId, and the icon, type and
 * level functions build on them, so a type that is missing from a table gives the same empty
 * results as a null pet.
 */
#include "gameCore/pets/PetLooks.h"
#include "gameCore/data/RoleRecord.h"

#include "Zevrin.CoreModule/Format.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameCore/world/entity/avatar/GameAvatar.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk::PetLooks {

const config::MonsterTmpl* MonsterOf(const pet::tagPetInfo* pet) {
    return pet ? config::MonsterTmpl::Find(pet->baseRole.dwTypeId) : nullptr;
}

const config::HeroQualification* KindOf(const pet::tagPetInfo* pet) {
    return pet ? config::HeroQualification::Find(pet->baseRole.dwTypeId) : nullptr;
}

std::string NameOf(const pet::tagPetInfo* pet) {
    return pet ? RoleNameOf(pet->baseRole) : "";
}

std::string LevelOf(const pet::tagPetInfo* pet) {
    return pet ? Format("等级 {0}", pet->baseRole.nLevel) : "";
}

int32_t IconOf(const pet::tagPetInfo* pet) {
    return MonsterOf(pet) ? MonsterOf(pet)->icon : 0;
}

int32_t TypeOf(const pet::tagPetInfo* pet) {
    return MonsterOf(pet) ? MonsterOf(pet)->type3 : 0;
}

int32_t CarryLevelOf(const pet::tagPetInfo* pet) {
    return KindOf(pet) ? KindOf(pet)->carryLv : 0;
}

// Tests the kind and not the level: a kind with a carryLv of 0 still gives a text that ends in 0,
// while a missing kind gives an empty one.
std::string BattleLimitOf(const pet::tagPetInfo* pet) {
    return KindOf(pet) ? Format("需要人物等级:{0}", CarryLevelOf(pet)) : "";
}

void ShowModel(GameAvatar& avatar, const config::MonsterTmpl* monster) {
    if (!monster) return avatar.ReleaseAllModels();
    avatar.InitMonsterAvatar(monster->modelId);
    avatar.UpdateAllReplacement();
}

}  // namespace tyrsk::PetLooks
