#include "Zevrin.CoreModule/Events.h"
#include "engine/script/Bind.h"
#include "gameConfigs/tables/BuffTmpl.h"
#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/DataCache.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/GameBuffData.h"
#include "gameCore/data/GameItemGrid.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/Money.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/item/Item.h"
#include "gameProtocal/tyrsk/master/Master.h"
#include "gameProtocal/tyrsk/pet/Pet.h"
#include "gameProtocal/tyrsk/skill/Skill.h"
#include "gameProtocal/tyrsk/title/Title.h"

namespace tyrsk {

// The types of values that the game passes to the module's methods and views.
SCRIPT_ANY_TYPES(skill::S2C_UpdateSkillLearn, master::NET_SIS_master_prentice_break, item::NET_SIS_add_exchange_to_dest,
                 BaseRoleSync, std::shared_ptr<BaseRoleSync>, std::shared_ptr<GameItemGrid>,
                 std::shared_ptr<GameBuffData>, std::shared_ptr<tagItem>, std::shared_ptr<tagEquipSpec>,
                 std::shared_ptr<pet::tagPetInfo>, std::shared_ptr<master::tagMPMember>,
                 std::shared_ptr<title::tagTitleData>);

SCRIPT_CLASS(DataCache) {
    script.SingleInstance([] { return &Cache(); });
    SCRIPT_PROPERTIES(playerRoleId, playerRoleName, playerRoleLevel, playerRoleRebirthLevel, playerRoleProf,
                      playerRoleSex, playerGuildId, playerMaxPAtk, playerMaxMAtk, playerMaxDAtk, PlayerBaseRoleData,
                      PlayerRoleAttData, PlayerMoney, PlayerMapId, PlayerPetList, PlayerMentorList, PlayerRoleTitleList,
                      TeamMembers);
    SCRIPT_METHODS(GetDayClearData, GetDayClearThreeData, GetPet, GetRoleDatasWithoutDead, CheckHaveBuff,
                   GetRoleBuffById, UpdateCurrentSBKGuildId, GetItemsContainer, GetCurrentItemsContainerSpace, FindItem,
                   FindItemIndex, GetTotalItemNumByTmplId);
    SCRIPT_PROPERTIES(playerLeagueGuildId);
    SCRIPT_METHODS(UpdatePlayerLeagueGuildId, UpdatePlayerEnemyGuildId, IsPlayerEnemyGuild);
    script.Method("RecycleItems", [](DataCache& cache, std::optional<std::vector<int32_t>> types, int32_t roleId) {
        return cache.RecycleItems(types ? &*types : nullptr, roleId);
    });
}

SCRIPT_CLASS(DataPool) {
    script.SingleInstance([] { return &DataPool::Instance(); });
    SCRIPT_METHODS(RequestGuildName, TryGetRoleName);
}

SCRIPT_CLASS(GameBuffData) {
    SCRIPT_PROPERTIES(buffID, tmpl, srcRoleId, totalTime, stack);
    SCRIPT_FIELDS(finishTime);
}

SCRIPT_CLASS(GameItemGrid) {
    SCRIPT_PROPERTIES(container, gridIndex, item, equipSpec, tmpl, IsEmpty, maxDurability, curDurability);
    SCRIPT_METHODS(GetQuality, TryGetStrengthenLevel, IsExcellentEquip, IsHaveGem);
    script.Method("Recycle", [](GameItemGrid& slot) {
        slot.ReqDecompose();
        Raise(RecyclingRequested{});
    });
}

}  // namespace tyrsk
