#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::master {

/// The player's master, apprentice or fellow apprentice.
struct tagMPMember {
    static constexpr uint8_t EMPMT_PRENTICE = 0;
    static constexpr uint8_t EMPMT_MASTER = 1;
    static constexpr uint8_t EMPMT_BROTHER = 2;

    int32_t dw_role_id{};
    uint8_t byRebirthLv{};
    uint8_t byLevel{};
    uint8_t bOnline{};
    uint8_t eClass{};
    uint8_t bySex{};
    uint8_t eMemberType{};  // an EMPMT_ value
    int32_t dwZhanli{};     // combat power
    bool bTeach{};

    int32_t Identity() const { return dw_role_id; }
};

/// Server: the player's master, apprentices and fellow apprentices.
struct NET_SIS_master_and_prentices {
    std::vector<tagMPMember> stMember{};
};

/// Server: a new member of the group of master and apprentices.
struct NET_SIS_new_prentice {
    tagMPMember stMember{};
};

/// Server: a master and an apprentice separated.
struct NET_SIS_master_prentice_break {
    bool byMasterOP{};
    int32_t dw_role_id{};
};

/// Server: an apprentice finished the apprenticeship and leaves the group.
struct NET_SIS_prentice_graduate {
    int32_t dwPrentice{};
};

/// Server: how many apprentices of a master have finished their apprenticeship.
struct NET_SIS_master_moral_and_gradates {
    int32_t dwMasterID{};
    int32_t dwGraduates{};
};

/// Server: the player's experience as a master.
struct NET_S2C_MasterExp {
    int32_t exp{};
};

}  // namespace tyrsk::master
