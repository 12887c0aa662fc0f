#pragma once

#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/Money.h"
#include "gameProtocal/tyrsk/SkillList.h"
#include "gameProtocal/tyrsk/skill/Skill.h"
#include "support/game/GearTest.h"

namespace support {

/// A GearTest whose player has some attributes. It has functions to teach roles the methods of the real content.
class MethodsTest : public GearTest {
protected:
    using Att = tyrsk::ActorAttrType;

    static constexpr int32_t kSpring = 1022001, kFlame = 1022101, kCalm = 1022201, kBody = 1022301, kSwordArt = 1022401,
                             kPalmThunder = 1022501, kVoid = 1022601, kHealing = 1022701, kVine = 1022801;

    MethodsTest() {
        Player().nLevel = 2;
        Set(Att::Comprehension, 60);
        Receive(tyrsk::NET_SIS_get_role_init_state_money{});
    }

    static tyrsk::BaseRoleSync& Player() { return *tyrsk::Cache<tyrsk::RoleRegion>().PlayerBaseRoleData(); }
    static void Set(Att type, int32_t value) {
        Receive(tyrsk::NET_SIS_single_role_att_change{kPlayerId, int32_t(type), value});
    }
    static void Teach(int32_t skillId, int32_t proficiency = 0, uint8_t state = 0, int32_t roleId = kPlayerId) {
        Receive(tyrsk::NET_SIS_add_skill{{skillId, 0, proficiency, roleId, state}});
    }
    static void Activate(std::vector<int32_t> skillIds) { Receive(tyrsk::skill::S2C_InitSkillStore{skillIds}); }

    void OpenPage(const char* tab) {
        OpenRoleInfo();
        Click(tab);
    }
};

}  // namespace support
