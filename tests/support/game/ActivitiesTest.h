#pragma once

#include "gameProtocal/tyrsk/Explore.h"
#include "gameProtocal/tyrsk/jjc/Arena.h"
#include "gameProtocal/tyrsk/quest/Quest.h"
#include "support/game/ItemsTest.h"

namespace support {

class ActivitiesTest : public ItemsTest {
protected:
    static constexpr int16_t kTutorialQuest = 190, kWolfBounty = 1901, kPillBounty = 1903, kDiscipleBounty = 1904;

    static tyrsk::jjc::NET_G2C_SEND_JJC_INFO ArenaState(int32_t cooldown = 0) {
        return {.sInfo = {{11, "慕容清霜", 2, 0, 9, 4, 6, 1625},
                          {12, "叶无尘", 1, 1, 6, 2, 13, 1450},
                          {13, "沈若雪", 3, 0, 3, 0, 17, 1350}},
                .sSelf = {.dwRoleID = kPlayerId,
                          .szRoleName = "林长风",
                          .eClassType = 1,
                          .bySex = 1,
                          .nWinnerCount = 3,
                          .nPowerCount = 2,
                          .n32Rating = 1325,
                          .nRank = 18,
                          .sRecord = {{{12, "叶无尘", 0, true, false, 18}, {13, "沈若雪", 0, false, true, 24}}}},
                .nCDTime = cooldown};
    }

    /// The first layer of the exploration map. The first cell of the middle row is completed, and its neighbours are
    /// open.
    static tyrsk::NET_S2C_InitExploreReward FirstLayer() {
        return {.nLayer = 1, .startX = 1, .endX = 2, .sInfo = {{1, 0, true}, {0, 0}, {2, 0}, {1, 1}}};
    }
};

}  // namespace support
