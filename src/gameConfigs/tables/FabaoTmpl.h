#pragma once

#include <cstdint>
#include <vector>

#include "gameConfigs/Table.h"

namespace config {

/// How a flying treasure (fabao) moves around its owner.
struct FabaoTmpl {
    int32_t id = 0;  // item template of the flying treasure
    /// Treasures of the same type share one orbit around their owner, at equal distances.
    int32_t fabaoType = 0;
    int32_t fabaoPos = 0;
    std::vector<float> selfFollowDistance;
    int32_t sefFollowType = 0;
    int32_t followSpped = 0;
    float size = 0;
    int32_t moveAttackType = 0;
    float moveAttackTime = 0;
    int32_t moveBackType = 0;
    float moveBackTime = 0;
    int32_t enemyfabaoPos = 0;
    std::vector<float> enemyDistance;
    int32_t enemyFollowType = 0;
    float enemyFollowTime = 0;
    int32_t enemyFollowSpeed = 0;
    float attackSize = 0;

    static constexpr const char* CONFIG_FILES[] = {"FabaoTmpl"};
    static KeyedTable<FabaoTmpl>& configs();
    static const FabaoTmpl* Find(int32_t key) { return configs().Find(key); }
};

}  // namespace config
