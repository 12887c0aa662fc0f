#pragma once

#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/Money.h"
#include "gameProtocal/tyrsk/dulm/Home.h"
#include "support/game/WorldTest.h"

namespace support {

/// A WorldTest whose player has a clan with a pearl, some money, seeds and materials, and three idle disciples.
class PocketTest : public WorldTest {
protected:
    static constexpr int32_t kGrainSeed = 11801, kGinsengSeed = 11802, kWater = 11811, kGrain = 11821, kTimber = 11824,
                             kRevivalWater = 1001705;
    static constexpr int32_t kGrainCrop = 302, kGinsengCrop = 303, kPillRecipe = 401;
    static constexpr int32_t kAble = 21, kPlain = 22, kNovice = 23;

    PocketTest() {
        using namespace tyrsk;
        Cache<RoleRegion>().PlayerBaseRoleData()->nForceId = kPlayerId;
        Cache<RoleRegion>().PlayerBaseRoleData()->eFightState = Constants::EHS_Fight;
        Receive(dulm::S2C_InitForceData{{.id = kPlayerId,
                                         .actorsCount = 4,
                                         .nReiki = 3000,
                                         .nReikiRecover = 150,
                                         .nReikiCost = 12,
                                         .nPlantBuildMax = 10}});
        Build({.typeId = 2003});
        Receive(NET_SIS_get_role_init_state_money{.n64BagSilver = 12860, .n64BagBindSilver = 900});
        NET_SIS_get_role_init_state_item bag{.n16SzBag = 12};
        for (int16_t slot = 0; const int32_t id : {kGinsengSeed, kGrainSeed, kWater, kGrain, kTimber, kRevivalWater})
            bag.byData.push_back({id, id, Constants::EICT_Bag, slot++, 9});
        Receive(bag);
        AddDisciple(kNovice, "林青石", 3, 10);
        AddDisciple(kAble, "苏婉", 2, 200);
        AddDisciple(kPlain, "林远山", 9, 10);
    }

    /// Adds a disciple. `skill` is the value of each of its production attributes.
    static tyrsk::BaseRoleSync& AddDisciple(int32_t id, const char* name, int16_t level, int32_t skill) {
        using namespace tyrsk;
        BaseRoleSync role{.dwId = id, .dwTypeId = 1, .szName = name, .bySex = Constants::ES_Man, .nLevel = level};
        role.eFightState = Constants::EHS_Sleep;
        role.nForceId = kPlayerId;
        role.nAppearance = Cache<RoleRegion>().PlayerBaseRoleData()->nAppearance;
        role.nAtt.resize(128);
        std::fill_n(role.nAtt.begin() + static_cast<int>(ActorAttrType::Plant), 7, skill);
        for (int32_t category = 1; auto& profession : role.profession) profession.nId = category++ * 1000 + 1;
        Cache<RoleRegion>().UpdateRoleBaseData(role);
        return *Cache<RoleRegion>().GetRoleData(id);
    }

    /// Sends the client a building's record. A building without an id is new.
    tyrsk::DataPool::BuildPtr Build(tyrsk::dulm::BuildData build) {
        if (build.buildId == 0) build.buildId = ++lastBuildId;
        build.forceId = kPlayerId;
        if (build.fSpeed == 0) build.fSpeed = 1;
        if (build.endTime != 0) build.startTime = In(-1);
        Receive(tyrsk::dulm::S2C_UpdateBuildData{build});
        return tyrsk::DataPool::Instance().TryGetBuildData(build.buildId);
    }

    /// Returns the packed date that is so many seconds from now.
    static int32_t In(double seconds) {
        return tyrsk::ServerTime::GetServFormatTime(tyrsk::ServerTime::Instance().GetServerTime().AddSeconds(seconds));
    }

    void OpenKind(const std::string& name) {
        OpenView("HunDunView");
        Click("产业");
        ClickAndLoad("kinds/" + name);
    }

    void ClickAndLoad(const Target& target) {
        Click(target);
        FinishLoading();
    }

private:
    int32_t lastBuildId = 0;
};

}  // namespace support
