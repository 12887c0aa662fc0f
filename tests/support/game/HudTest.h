#pragma once

#include "gameConfigs/tables/ItemTmpl.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameCore/data/settings/PlayerSetting.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/hud/SkillPanel.h"
#include "gameProtocal/tyrsk/ItemContainers.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/SkillList.h"
#include "support/core/Tables.h"
#include "support/game/WorldTest.h"

namespace support {

/// A WorldTest whose player has skills of the real content on the skill bar. Three pills are in the bag and on the
/// bar's first item button.
class HudTest : public WorldTest {
protected:
    // Skill ids without their layer, in the order of the bar
    static constexpr int32_t kAttack = 10001, kFireball = 10002, kThunder = 10003, kBlade = 10004, kFrost = 10005,
                             kShield = 10006, kDash = 10007, kBreathe = 10008;
    static constexpr int32_t kPill = 901, kCharm = 902;

    HudTest() {
        AddRecords<config::ItemTmpl>(R"(
            {"id": 901, "name": "回春丹", "icon": 10001, "type": 3, "cd": 2000, "canUseType": 1, "use_level_max": 99,
             "stack_number": 99},
            {"id": 902, "name": "烈火符", "icon": 10002, "special_function": 89, "special_function_value_1": 1000901})");
        tyrsk::Cache<tyrsk::ItemRegion>().InitPlayerRoleItemsData(
            {.n16SzBag = 4, .byData = {{1, kPill, kBag, 0, 3}, {2, kCharm, kBag, 1, 1}}});
        Learn(kPlayerId, {kAttack, kFireball, kThunder, kBlade, kFrost, kShield, kDash, kBreathe});
        Plan().skillConfig[0] = {kAttack, kFireball, kThunder, kBlade, kFrost, kShield};
        Plan().spSkillConfig[0] = {kDash, kBreathe};
        Plan().itemConfig[0] = {kPill};
        Bar().RefreshPlan();
        Step();
    }

    static constexpr int32_t kBag = tyrsk::Constants::EICT_Bag;

    static tyrsk::PlayerSetting& Plan() { return tyrsk::PlayerSetting::Instance(); }
    static tyrsk::SkillPanel& Bar() { return *tyrsk::SkillPanel::Current(); }
    static constexpr int32_t Full(int32_t shortId) { return shortId * 100 + 1; }

    static void Learn(int32_t roleId, std::initializer_list<int32_t> shortIds) {
        tyrsk::NET_SIS_get_role_init_state_skill list;
        for (const int32_t id : shortIds) list.Skill.push_back({.dwID = Full(id), .dwHeroId = roleId});
        Receive(list);
    }
    tyrsk::CEntity& TargetWolf(const engine::Vec3& offset = {1.5f, 0, 0}) {
        tyrsk::CEntity& wolf = SpawnMonster(kWolf, kStart + offset);
        Me().SetCurrentTarget(&wolf, false);
        FinishLoading();
        return wolf;
    }
};

}  // namespace support
