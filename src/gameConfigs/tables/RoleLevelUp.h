#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// One role level.
struct RoleLevelUp {
    int32_t id = 0;  // role level
    /// Experience (cultivation) that fills this level; an experience pill cannot be used when it is reached.
    int64_t exp = 0;
    std::string lvDes;  // name of the level (realm) shown for roles
    int32_t lvStage = 0;
    int32_t att_8 = 0;  // divisor of the body part of the breakthrough success rate
    /// Base experience gain of the level, shown multiplied by (1 + experience-rate attribute 67 / 10000).
    int32_t addExp = 0;
    int32_t skillAddExe = 0;  // factor of the skill proficiency gain
    std::vector<int32_t> breakMonsterId;
    int32_t breakMapId = 0;       // not 0: the breakthrough of this level takes place in a map fight
    int32_t breakMonster2Id = 0;  // second opponent of the breakthrough fight; 0 none
    /// Above 0: the death view's life record lists reaching this level (1 with the text "TipX_2", others with
    /// "TipX_3").
    int32_t isRecord = 0;
    /// Merit granted on reincarnation at this level (less the PK value, at least 0).
    int32_t meritsRewards = 0;
    int32_t talentAbilityMax = 0;     // maximum of the talent-ability attribute bars
    int32_t fightAbilityMax = 0;      // maximum of the fighting-ability attribute bars
    std::vector<int32_t> checkpoint;  // breakthrough plan checkpoints
    int32_t spiritTime = 0;           // divisor of the spirit part of the breakthrough success rate
    /// Score per mana drop of the breakthrough mana game (* 0.5 * (1 + attribute 136 / 100)).
    int32_t manaSwitching = 0;
    /// Mana the breakthrough needs: divisor of the mana part of the success rate and full score of the mana game.
    int32_t needMp = 0;
    int32_t dropSpeed = 0;                // drop speed of the breakthrough mana game
    int32_t blockingNum = 0;              // divisor of the blocking part of the body success rate
    int32_t scanFactor = 0;               // factor of the scan special skill at this level
    std::string monsterLvDes;             // name of the level shown for pets and heroes
    std::vector<int32_t> breakthroughId;  // BreakthroughTmpl ids offered for this level's breakthrough
    int32_t sprite_exp = 0;

    static constexpr const char* CONFIG_FILES[] = {"RoleLevelUp"};
    static KeyedTable<RoleLevelUp>& configs();
    static const RoleLevelUp* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
