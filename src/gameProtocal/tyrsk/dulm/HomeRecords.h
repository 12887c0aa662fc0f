#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::dulm {

/// One building of a family's home.
struct BuildData {
    int32_t buildId{};
    int32_t forceId{};  // id of its family; -1 in another player's home
    int32_t typeId{};   // BuildingInfo id: kind * 1000 + grade
    float x{};          // x and z: the centre of the building
    float z{};
    int32_t produceId{};  // Forging id; 0 or less for none
    bool autoSupplyReiki{};
    bool isDestroy{};  // damaged; must be repaired before an upgrade
    bool bStart{};
    bool bCostItem{};
    bool bReikiCost{};
    int32_t startTime{};  // packed server date, 0 when not started
    int32_t endTime{};    // packed server date, 0 when not running
    int32_t nCostTime{};  // seconds of work done before production stopped; in a soul vase, the amount of water
    float fSpeed{};
    int16_t nTotalProduceNum{};
    int16_t nCurProduceNum{};
    int32_t nResource{};               // the resources that remain in a mine
    std::array<int32_t, 5> roleIds{};  // ids of the workers, 0 for a free place

    int32_t Identity() const { return buildId; }
};

/// A family ("force") with its buildings.
struct ForceData {
    int32_t id{};
    int16_t tmplId{};
    float x{};
    float z{};
    int32_t time{};  // age of the family in days
    std::array<int16_t, 32> familyGenealogy{};
    uint8_t level{};
    uint8_t byHomeModel{};  // layout of the home map, 0 for none
    int32_t freeMortalsNum{};
    int32_t familyMortalsNum{};
    int32_t actorsCount{};  // number of members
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
    int32_t nReiki{};  // the spirit energy of the home
    int32_t nReikiMax{};
    int32_t nReikiRecover{};
    int32_t nReikiCost{};
    int32_t nPlantBuildMax{};  // the highest number of farmlands allowed
    int32_t nRoleMax{};
    std::vector<BuildData> builds{};
};

/// A formation that a player or a guild has placed on a map.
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

/// A role's skill in producing one thing.
struct ProduceSync {
    int32_t nProduceId{};  // Forging id
    int32_t dwRoleId{};
    int32_t nProficiency{};
};

/// One building of another player's home.
struct SRemoteBuild {
    int32_t typeId{};  // BuildingInfo id: kind * 1000 + grade
    float x{};
    float z{};
    std::array<int32_t, 5> roleIds{};
};

}  // namespace tyrsk::dulm
