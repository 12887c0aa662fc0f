#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/Avatar.h"
#include "gameProtocal/tyrsk/SkillRecords.h"

namespace tyrsk {

/// One changed attribute of a visible unit.
struct tagRemoteAttValue {
    int32_t eType{};  // an ERRA_ index
    int32_t nValue{};
};

/// A visible monster, NPC, resource, summoned creature or formation.
struct tagRemoteCreatureData {
    int32_t dwID{};
    int32_t dw_data_id{};  // MonsterTmpl id
    int32_t nLevel{};
    int32_t dwState{};  // ES_ bits
    float fPos0{};
    float fPos1{};
    float fPos2{};
    float fDestPos0{};  // the point to which it walks; if it stands, its position
    float fDestPos1{};
    float fDestPos2{};
    float fFaceTo0{};
    float fFaceTo1{};
    std::vector<int32_t> nAtt{};  // indexed by ERRA_ value; speeds and the body's size are in 1/10000
    int32_t eCreType{};
    int32_t dwTargetID{};  // the unit that owns it; 0 or -1 for none
    int32_t bDynamic{};
    int32_t attackType{};
    int32_t dwAdscriptionId{};  // the role that may take its loot
    int32_t dwPetId{};
    float fScale{};
    int32_t dwEvolveTime{};  // packed server date, 0 for none
    int32_t nZhenFaId{};     // id of the formation that this unit represents
    std::vector<tagBuffMsgInfo> Buff{};
};

/// A visible role of another player, family member or pet.
struct tagRemoteRoleData {
    int32_t dwID{};
    int32_t dw_spouseID{};
    uint8_t nLevel{};
    uint8_t byRebirthLv{};
    uint8_t nSex{};
    float fPos0{};
    float fPos1{};
    float fPos2{};
    float destfPos0{};  // the point to which it walks; if it stands, its position
    float destfPos1{};
    float destfPos2{};
    float fFaceTo0{};
    float fFaceTo1{};
    int32_t dwState{};       // ES_ bits
    int64_t n64RoleState{};  // ERS_ bits
    uint8_t ePKState{};
    int32_t iPKValue{};
    int32_t dwGuildID{};
    int32_t dwTeamID{};
    uint8_t n8GuidTag{};  // position in the guild
    int32_t u16CurActTitleID0{};
    int32_t u16CurActTitleID1{};
    int32_t u16CurActTitleID2{};
    tagDisplaySet sDisplaySet{};
    tagAvatarAtt Avatar{};
    tagAvatarEquip AvatarEquip{};
    std::vector<int32_t> nAtt{};  // indexed by ERRA_ value; speeds and the body's size are in 1/10000
    int32_t eClassType{};
    int32_t dwUseRideLv{};
    uint8_t bySolidateLevel{};
    uint8_t byLeader{};
    int32_t dwEquipRating{};
    int32_t dwCompracticePartner{};
    uint8_t nVIPLevel{};
    int32_t dwRedZuiFlag{};
    int32_t dwOwnerID{};  // if above 0, the role whose family it belongs to
    uint8_t byLurk{};
    uint8_t byReason{};
    int32_t dwHeroId{};  // HeroQualification id
    int32_t dwGodSetId{};
    uint8_t byJingJieLv{};
    tagAvatarFashion sFashionShow{};
    int32_t dwWorldId{};  // its home server, 0 for this one
    int32_t nAge{};
    int32_t nGeneration{};
    int16_t nRoot{};
    std::array<int16_t, 5> nRootAttr{};
    std::array<int16_t, 5> nRootValue{};
    std::array<int16_t, 9> nAppearance{};
    std::vector<tagBuffMsgInfo> Buff{};
};

/// Server: a role became visible, or its data is sent again.
struct NET_SIS_get_remote_role_state {
    tagRemoteRoleData RoleData{};
};

/// Server: a creature became visible, or its data is sent again.
struct NET_SIS_get_remote_creature_state {
    tagRemoteCreatureData CreatureData{};
};

/// Server: units are no longer visible.
struct NET_SIS_remove_remote {
    std::vector<int32_t> dw_role_id{};
};

/// Server: one attribute of a unit changed.
struct NET_SIS_single_remote_att_change {
    int32_t dw_role_id{};
    int32_t eType{};  // an ERRA_ index
    int32_t nValue{};
};

/// Server: several attributes of a unit changed.
struct NET_SIS_mutiple_remote_att_change {
    int32_t dw_role_id{};
    std::vector<tagRemoteAttValue> value{};
};

}  // namespace tyrsk
