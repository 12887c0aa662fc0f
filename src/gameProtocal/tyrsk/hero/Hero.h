#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/SkillRecords.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk::hero {

/// Client: renames a family member or pet.
struct NET_C2S_hero_change_name {
    int32_t dwHeroId{};
    FixedText<8> szName{};
};

/// Server: the result of renaming.
struct NET_S2C_hero_change_name {
    int32_t nError{};
    int32_t dwHeroId{};
    FixedText<8> szName{};
};

/// Client: combines two pets.
struct NET_C2S_hero_compose {
    int32_t dwHeroId1{};
    int32_t dwHeroId2{};
};

/// Server: the new pet after combining two.
struct NET_S2C_hero_compose {
    int32_t nError{};
    int32_t dwHeroId{};
};

/// Client: teaches a disciple or pet a skill from a skill book.
struct NET_C2S_hero_learn_skill {
    int32_t dwHeroId{};
    int64_t n64ItemId{};
};

/// Server: the result of teaching a disciple or pet.
struct NET_S2C_hero_learn_skill {
    int32_t nError{};
    int32_t dwHeroId{};
};

/// Client: banishes a family member or releases a pet.
struct NET_C2S_hero_remove {
    int32_t dwHeroId{};
};

/// Server: the result of NET_C2S_hero_remove. A separate message removes the disciple or pet.
struct NET_S2C_hero_remove {
    int32_t nError{};
    int32_t dwHeroId{};
};

/// Client: replaces a pet's aptitudes by new random ones ("wash").
struct NET_C2S_hero_reset {
    int32_t dwHeroId{};
};

/// Server: the result of NET_C2S_hero_reset.
struct NET_S2C_hero_reset {
    int32_t nError{};
    int32_t dwHeroId{};
};

/// Client: revives a disciple at a home building.
struct NET_C2S_hero_revive {
    int32_t dwHeroId{};
    int32_t dwBuildId{};
};

/// Client: requests the data of another player's disciple or pet, to inspect it.
struct NET_C2S_look_hero_info {
    int32_t dwRoleId{};  // the owner's role
    int32_t dwHeroId{};
};

/// Server: the data of the inspected disciple or pet.
struct NET_S2C_look_hero_info {
    int32_t nError{};
    pet::tagPetInfo sInfo{};
};

/// Server: the ids of all skills of a disciple or pet.
struct NET_S2C_hero_all_skill {
    int32_t dwHeroId{};
    std::vector<int32_t> dwSkillId{};
};

/// Server: the skills of the player's disciples and pets.
struct NET_S2C_init_hero_skill_info {
    std::vector<tagSkillMsgInfo> sInfo{};
};

/// Server: one aptitude of a pet changed.
struct NET_S2C_hero_att_change {
    int32_t dwHeroId{};
    uint8_t byType{};  // index into tagPetInfo::nHeroAtt
    int32_t nValue{};
};

/// Server: a pet died.
struct NET_S2C_hero_dead {
    int32_t dwHeroId{};
    int32_t dwReviveTime{};  // packed server date at which the pet revives
};

/// Server: whether a disciple or pet is shown.
struct NET_S2C_hero_show {
    int32_t dwError{};
    int32_t dwHeroId{};
    bool bIsShow{};
};

/// Client: requests the birth of an unborn child.
struct C2S_HeroBirth {
    int32_t dwRoleId{};
};

/// Server: the result of a birth.
struct S2C_HeroBirth {
    int32_t nError{};
    int32_t dwRoleId{};
};

/// Client: chooses the parent that an unborn child will belong to.
struct C2S_ChangeBirthOwner {
    int32_t dwRoleId{};
    uint8_t byBirthOwner{};  // 0 mother, 1 father
};

/// Server: the parent that an unborn child will now belong to.
struct S2C_ChangeBirthOwner {
    int32_t nError{};
    int32_t dwRoleId{};
    uint8_t byBirthOwner{};
};

}  // namespace tyrsk::hero
