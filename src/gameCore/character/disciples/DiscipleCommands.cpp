#include "gameCore/character/disciples/DiscipleCommands.h"

#include <algorithm>

#include "gameBase/net/NetManager.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/dialogs/AskToConfirm.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "gameProtocal/tyrsk/dulm/Home.h"
#include "gameProtocal/tyrsk/hero/Hero.h"

namespace tyrsk {

void StopWorking(const BaseRoleSync& role) {
    if (role.nWorkState <= 0) return;
    const auto building = DataPool::Instance().GetBuildByRoleWorked(role.dwId, role.nWorkState);
    if (!building) return;
    const auto place = std::ranges::find(building->roleIds, role.dwId) - building->roleIds.begin();
    NetManager::Send(dulm::C2S_ChangeBuildRole{.buildId = building->buildId, .index = int32_t(place)});
}

void AskToBanish(int32_t roleId) {
    const auto role = Cache<RoleRegion>().GetRoleData(roleId);
    const bool isDead = role && (role->dwState & Constants::ES_Dead);
    AskToConfirm(isDead ? "你确定让该弟子灵魂转生别处吗?" : "你确定要放逐该弟子?", nullptr,
                 [roleId] { NetManager::Send(hero::NET_C2S_hero_remove{roleId}); });
}

}  // namespace tyrsk
