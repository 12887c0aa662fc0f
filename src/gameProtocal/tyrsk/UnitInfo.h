#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/Avatar.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {

/// Server: all the equipment that a role now shows.
struct NET_SIS_avatar_equip {
    int32_t dw_role_id{};
    tagAvatarEquip sAvatarEquip{};
    tagAvatarFashion sAvatarFashion{};
    uint8_t fasion_flag{};
};

/// Server: one shown part of a role changed.
struct NET_SIS_avatar_equip_change {
    int32_t dw_role_id{};
    tagEquipDisplay EquipDisplay{};
    int32_t dw_data_id{};
    uint8_t pos{};
    uint8_t isEquip{};
};

/// Server: a role's guild or its position there changed.
struct NET_SIS_remote_role_guild_info_change {
    int32_t dw_role_id{};
    int32_t dwGuildID{};
    uint8_t n8GuildPos{};
};

/// Server: one of a role's three shown titles changed.
struct NET_SIS_role_title_change_broad {
    int32_t dw_role_id{};
    int32_t nIndex{};  // 0 to 2
    int32_t dwTitleID{};
};

/// Server: a creature's loot now belongs to another role.
struct NET_SIS_change_creuture_adscription {
    int32_t dwCreatureID{};
    int32_t dwTaggedOwner{};
};

/// Server: a resource creature has a new time to evolve.
struct NET_S2C_remote_creature_evolve {
    int32_t dwID{};
    int32_t dwEvolveTime{};  // packed server date
};

/// Server: a unit's body scale changed.
struct NET_S2C_remote_creature_scale {
    int32_t dwID{};
    float fScale{};  // 1 is the normal size
};

/// Server: a value of a family member that is not an attribute changed.
struct NET_SIS_other_att_change {
    int32_t dwRoleId{};
    int16_t nType{};  // 501 merit, 502 age, 503 flair, 504 work state, 505 no longer with child
    int32_t nValue{};
};

/// Client: asks to look at another role or one of its disciples.
struct NET_SIC_get_remote_role_equip_info {
    int32_t dw_role_id{};  // for a disciple, its owner
    int32_t dw_hero_id{};  // the disciple, 0 for the role itself
};

/// Server: the record and equipment of the role looked at.
struct NET_SIS_get_remote_role_equip_info {
    BaseRoleSync baseRole{};
    std::vector<tagEquipViewInfo> sEquip{};
};

}  // namespace tyrsk
