#pragma once

#include "gameCore/data/DataPool.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/team/Membership.h"
#include "support/game/WorldTest.h"

namespace support {

/// A WorldTest in which the client knows the names of the roles kOther to kOther + 8. The player can form a team with
/// them.
class SocialTest : public WorldTest {
protected:
    static constexpr int32_t kOther = 21, kTeam = 3;
    static constexpr const char* kNames[] = {"苏小婉", "石青山", "白小鹿",         "顾长歌", "叶知秋",
                                             "陆行舟", "花想容", "上官云中白鹤仙", "沈青萝"};
    static constexpr std::array<int16_t, 9> kFaces[] = {{951, 151, 251, 351, 451, 551, 651, 751, 851},
                                                        {902, 102, 202, 302, 402, 502, 602, 701, 802}};

    SocialTest() {
        tyrsk::Cache<tyrsk::RoleRegion>().SetPlayerRoleName("青玄");
        tyrsk::Cache<tyrsk::RoleRegion>().PlayerRoleAttData()->eClassType = 1;
        for (int32_t id = kOther; const char* name : kNames) Name(id++, name);
    }

    static void Name(int32_t roleId, const std::string& name) { tyrsk::DataPool::Instance().SetRoleName(roleId, name); }
    static uint8_t SexOf(int32_t id) { return id % 2 == 0; }
    static uint8_t ProfessionOf(int32_t id) { return uint8_t(id % 4 + 1); }

    static tyrsk::team::NET_SIS_role_state_to_team Member(int32_t id) {
        return {.dw_role_id = id,
                .eClassEx = ProfessionOf(id),
                .bySex = SexOf(id),
                .nLevel = int16_t(id - 15),
                .nMaxHP = 1200,
                .nHP = 1200 - id % 7 * 150,
                .nMaxMP = 400,
                .nMP = 300,
                .b_online = true,
                .nAppearance = kFaces[SexOf(id)]};
    }

    /// Creates a team with `size` members. The player leads it, and the others are the roles from kOther on.
    void LeadTeamOf(int size) {
        Receive(tyrsk::team::NET_SIS_team_leader_set{kTeam, {kPlayerId}});
        for (int32_t id = kOther; id < kOther + size - 1; ++id) Receive(Member(id));
        Step(2);
    }

    void OpenBox(const std::string& name) {
        Ui().OpenConfirmBox(name);
        FinishLoading();
    }
};

}  // namespace support
