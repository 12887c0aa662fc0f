#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// A level of roles. Levels are called realms in the game.
struct RoleLevelUp {
    int32_t id = 0;  // role level
    /// The experience (cultivation) that the next level needs.
    int64_t exp = 0;
    std::string lvDes;  // name of the level
    int32_t lvStage = 0;
    int32_t att_8 = 0;  // body trial: the success rate counts maximum HP / this
    /// Basic gain of cultivation. The attribute Exp_Add_Rate increases it.
    int32_t addExp = 0;
    int32_t skillAddExe = 0;  // basic gain of experience in studying a skill
    std::vector<int32_t> breakMonsterId;
    int32_t breakMapId = 0;       // not 0: the breakthrough includes the heart demon, on its own map
    int32_t breakMonster2Id = 0;  // not 0: the breakthrough includes the thunder tribulation
    /// Above 0: the life story of a dead leader mentions this level. 1 selects the text "TipX_2", other values
    /// "TipX_3".
    int32_t isRecord = 0;
    /// Merit that the leader gets for a reincarnation at this level. The PK value is subtracted.
    int32_t meritsRewards = 0;
    int32_t talentAbilityMax = 0;     // maximum of the bars for production attributes
    int32_t fightAbilityMax = 0;      // maximum of the bars for fighting attributes
    std::vector<int32_t> checkpoint;  // trials of the breakthrough (EBLT_ codes)
    int32_t spiritTime = 0;           // spirit trial: the success rate counts maximum divine sense / this
    /// Mana trial: a caught drop scores half of this. A drop in the middle of the bar scores more, depending on the
    /// purity of the role's mana.
    int32_t manaSwitching = 0;
    /// Mana trial: the score that the player needs. The success rate counts maximum mana / this.
    int32_t needMp = 0;
    int32_t dropSpeed = 0;                // mana trial: speed of the drops
    int32_t blockingNum = 0;              // body trial: the success rate counts physique / this
    int32_t scanFactor = 0;               // the range of the scan skill is maximum divine sense / this
    std::string monsterLvDes;             // name of the level for pets
    std::vector<int32_t> breakthroughId;  // BreakthroughTmpl ids of the aids for the breakthrough
    int32_t sprite_exp = 0;

    static constexpr const char* CONFIG_FILES[] = {"RoleLevelUp"};
    static KeyedTable<RoleLevelUp>& configs();
    static const RoleLevelUp* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
