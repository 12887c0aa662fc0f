#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/Avatar.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/RoleRecords.h"

namespace tyrsk {

/// Server: the new visible equipment of a role.
struct NET_SIS_avatar_equip {
    int32_t dw_role_id{};
    tagAvatarEquip sAvatarEquip{};
    tagAvatarFashion sAvatarFashion{};
    uint8_t fasion_flag{};
};

/// Server: one piece of a role's visible equipment changed.
struct NET_SIS_avatar_equip_change {
    int32_t dw_role_id{};
    tagEquipDisplay EquipDisplay{};
    int32_t dw_data_id{};
    uint8_t pos{};
    uint8_t isEquip{};
};

/// Server: a role's guild, or its position in the guild, changed.
struct NET_SIS_remote_role_guild_info_change {
    int32_t dw_role_id{};
    int32_t dwGuildID{};
    uint8_t n8GuildPos{};
};

/// Server: one of the three titles that a role wears changed.
struct NET_SIS_role_title_change_broad {
    int32_t dw_role_id{};
    int32_t nIndex{};  // 0 to 2
    int32_t dwTitleID{};
};

/// Server: another role may now take a creature's loot.
struct NET_SIS_change_creuture_adscription {
    int32_t dwCreatureID{};
    int32_t dwTaggedOwner{};
};

/// Server: the time changed at which a resource creature evolves.
struct NET_S2C_remote_creature_evolve {
    int32_t dwID{};
    int32_t dwEvolveTime{};  // packed server date
};

/// Server: the size of a unit changed.
struct NET_S2C_remote_creature_scale {
    int32_t dwID{};
    float fScale{};  // 1 is the normal size
};

/// Server: a value of a family member changed that is not one of its attributes.
struct NET_SIS_other_att_change {
    int32_t dwRoleId{};
    int16_t nType{};  // 501 merit, 502 age, 503 aptitude, 504 kind of work, 505 no longer pregnant
    int32_t nValue{};
};

/// Client: requests the data of another role or of one of its disciples, to inspect it.
struct NET_SIC_get_remote_role_equip_info {
    int32_t dw_role_id{};  // the role, or the owner of the disciple
    int32_t dw_hero_id{};  // the disciple, 0 for the role itself
};

/// Server: the data and equipment of the inspected role.
struct NET_SIS_get_remote_role_equip_info {
    BaseRoleSync baseRole{};
    std::vector<tagEquipViewInfo> sEquip{};
};

}  // namespace tyrsk
