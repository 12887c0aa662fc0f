#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::dulm {

/// One building of a clan's home land.
struct BuildData {
    int32_t buildId{};
    int32_t forceId{};  // its clan; -1 in another player's home
    int32_t typeId{};   // BuildingInfo id: kind * 1000 + grade
    float x{};          // centre of the footprint
    float z{};
    int32_t produceId{};  // Forging id; 0 or less for none
    bool autoSupplyReiki{};
    bool isDestroy{};  // damaged, to be repaired before an upgrade
    bool bStart{};
    bool bCostItem{};
    bool bReikiCost{};
    int32_t startTime{};  // packed server date, 0 when not started
    int32_t endTime{};    // packed server date, 0 when not running
    int32_t nCostTime{};  // seconds already done while not running
    float fSpeed{};
    int16_t nTotalProduceNum{};
    int16_t nCurProduceNum{};
    int32_t nResource{};               // left in a mine
    std::array<int32_t, 5> roleIds{};  // its workers, 0 for a free place

    int32_t Identity() const { return buildId; }
};

/// A clan with its buildings.
struct ForceData {
    int32_t id{};
    int16_t tmplId{};
    float x{};
    float z{};
    int32_t time{};  // age in days
    std::array<int16_t, 32> familyGenealogy{};
    uint8_t level{};
    uint8_t byHomeModel{};  // layout of the home map, 0 for none
    int32_t freeMortalsNum{};
    int32_t familyMortalsNum{};
    int32_t actorsCount{};  // members
    int16_t shopRefreshTimes{};
    int16_t shopSpecialTimes{};
    bool autoExplore{};
    bool autoSellSpriteEquip{};
    bool autoEquip{};
    bool autoPositionLvUp{};
    bool autoRecruit{};
    bool autoReject{};
    int16_t autoRecruitFlair{};
    int16_t autoRecruitWuxin{};
    int16_t autoRecruitBlood{};
    int32_t nReiki{};  // spirit energy in the pool
    int32_t nReikiMax{};
    int32_t nReikiRecover{};
    int32_t nReikiCost{};
    int32_t nPlantBuildMax{};  // most farmlands
    int32_t nRoleMax{};
    std::vector<BuildData> builds{};
};

/// One formation placed on a map, a player's or a guild's.
struct ZhenFaSync {
    int32_t nId{};
    int32_t dwTypeId{};  // MonsterTmpl id
    int32_t dwMapId{};
    float fPosX{};
    float fPosZ{};
    int32_t nHP{};
    uint8_t byPkState{};

    int32_t Identity() const { return nId; }
};

/// One role's proficiency in one production.
struct ProduceSync {
    int32_t nProduceId{};  // Forging id
    int32_t dwRoleId{};
    int32_t nProficiency{};
};

/// One building of another player's home land.
struct SRemoteBuild {
    int32_t typeId{};  // BuildingInfo id: kind * 1000 + grade
    float x{};
    float z{};
    std::array<int32_t, 5> roleIds{};
};

}  // namespace tyrsk::dulm
