#pragma once

#include "gameBase/net/ServerTime.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/HeroQualification.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameCore/data/regions/FetusRegion.h"
#include "gameCore/data/regions/ForceRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/dulm/Breakthrough.h"
#include "gameProtocal/tyrsk/dulm/HomeRecords.h"
#include "support/core/Tables.h"
#include "support/game/RouteTest.h"

namespace support {

/// A RouteTest with a leader who has 100 merit, a married couple and a wolf. The husband is at the peak of the first
/// realm.
class FamilyTest : public RouteTest {
protected:
    static constexpr int32_t kFamily = 3, kHusband = 8, kWife = 9, kWolf = 10, kWolfKind = 77;

    FamilyTest() {
        AddRecords<config::HeroQualification>(
            R"({"id": 77, "heroType": 1, "indexMonsterId": 2001, "heroTypeName": "妖兽"})");
        tyrsk::Cache<tyrsk::RoleRegion>().InitRoleAttData({.nMerit = 100, .baseRole = Member(kPlayerId, "林长风", 12)});
        tyrsk::Cache<tyrsk::ForceRegion>().playerForceData()->id = kFamily;
        tyrsk::BaseRoleSync husband = Member(kHusband, "林远山", 10), wife = Member(kWife, "苏婉", 6);
        husband.dwSpouseID = kWife;
        wife.dwSpouseID = kHusband;
        wife.bySex = tyrsk::Constants::ES_Woman;
        wife.nAppearance = {951, 151, 251, 351, 451, 551, 651, 751, 851};
        wife.nRoot = 1;
        wife.nRootAttr = {3};
        tyrsk::BaseRoleSync wolf = Member(kWolf, "小灰", 3);
        wolf.dwTypeId = kWolfKind;
        for (const auto& member : {wife, husband, wolf}) tyrsk::Cache<tyrsk::RoleRegion>().UpdateRoleBaseData(member);
    }

    static tyrsk::BaseRoleSync Member(int32_t id, const std::string& name, int16_t level) {
        using enum tyrsk::ActorAttrType;
        tyrsk::BaseRoleSync role{.dwId = id,
                                 .szName = name,
                                 .bySex = tyrsk::Constants::ES_Man,
                                 .nLevel = level,
                                 .nAtt = std::vector<int32_t>(size_t(End)),
                                 .nAge = 26 * 360,
                                 .nForceId = kFamily,
                                 .nRoot = 2,
                                 .nRootAttr = {1, 4},
                                 .nAppearance = {901, 101, 201, 301, 401, 501, 601, 701, 801}};
        for (const auto& [type, value] : {std::pair{MaxHP, 760},
                                          {HP, 760},
                                          {MaxMP, 380},
                                          {MP, 380},
                                          {SpiritMax, 80},
                                          {Spirit, 80},
                                          {VigourMax, 100},
                                          {Vigour, 100},
                                          {Physique, 30},
                                          {Life, 120},
                                          {Inc_Taoist, 60},
                                          {MpPurity, 50},
                                          {Intensity, 55}}) {
            role.nAtt[size_t(type)] = value;
        }
        return role;
    }

    static std::shared_ptr<tyrsk::BaseRoleSync> Role(int32_t id) {
        return tyrsk::Cache<tyrsk::RoleRegion>().GetRoleData(id);
    }

    /// Adds an unborn child of the wife, which can be born after so many seconds.
    static std::shared_ptr<tyrsk::BaseRoleSync> Conceive(int32_t id, int32_t seconds) {
        using tyrsk::ServerTime;
        tyrsk::BaseRoleSync child = Member(id, "林念安", 1);
        child.mother = kWife;
        child.nBirthTime =
            ServerTime::GetServFormatTime(ServerTime::Instance().GetServerTime().AddSeconds(seconds + 1));
        tyrsk::Cache<tyrsk::FetusRegion>().AddFetus(child);
        return tyrsk::Cache<tyrsk::FetusRegion>().Fetuses().at(id);
    }

    /// Opens a trial of the husband's breakthrough, as the server does. Its countdown then runs.
    void OpenTrial(int32_t kind, int32_t seconds, int32_t value, int32_t value2 = 0) {
        Receive(tyrsk::dulm::S2C_StartBreakLevel{0, kHusband, kind, seconds, value, value2});
        FinishLoading();
    }
};

}  // namespace support
