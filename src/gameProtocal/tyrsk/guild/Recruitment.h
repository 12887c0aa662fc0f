#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/guild/GuildRecords.h"

namespace tyrsk::guild {

/// Client: applies to join a guild.
struct NET_SIC_join_guild_recruit {
    int32_t dw_guild_id{};
};

/// Server: the result of the application.
struct NET_SIS_join_guild_recruit {
    int32_t dw_guild_id{};
    int32_t dw_error{};
};

/// Client: withdraws an application.
struct NET_SIC_leave_guild_recruit {
    int32_t dwGuildID{};
};

/// Server: the result of withdrawing an application.
struct NET_SIS_leave_guild_recruit {
    int32_t dwGuildID{};
    int32_t dw_error{};
};

/// Client: applies to all guilds at once.
struct NET_SIC_join_all_guild_recruit {};

/// Server: the result of applying to all guilds.
struct NET_SIS_join_all_guild_recruit {
    int32_t dwJoinTime{};
    int32_t dwError{};
};

/// Server: the guilds that the player has applied to.
struct NET_SIS_join_guild_recruit_list {
    std::vector<int32_t> dw_guild_id{};
};

/// Client: requests the list of roles that applied to the guild.
struct NET_SIC_query_guild_recruit {};

/// Server: the roles that applied to the guild, in one or more messages.
struct NET_SIS_query_guild_recruit {
    bool bInit{};  // true: replace the list, false: append to it
    std::vector<tag_guild_recruit_info> p_data{};
};

/// Server: a role has applied to the guild.
struct NET_SIS_guild_new_recruit {};

/// Client: accepts an applicant.
struct NET_SIC_agree_join {
    int32_t dwRoleID{};
};

/// Server: the result of accepting an applicant.
struct NET_SIS_agree_join {
    int32_t dwRoleID{};
    int32_t dwErrorCode{};
};

/// Client: refuses an applicant.
struct NET_SIC_noagree_join {
    int32_t dwRoleID{};
};

/// Server: an application was refused, either to the player's guild or the player's own.
struct NET_SIS_noagree_join {
    int32_t dwRoleID{};
    int32_t dwErrorCode{};
};

/// Client: invites a role to join the guild.
struct NET_SIC_join_guild_request {
    int32_t dw_request_player_id{};  // the invited role
    int32_t dw_guild_id{};
};

/// Server: an invitation to a guild. The inviter also receives this message.
struct NET_SIS_join_guild_request {
    int32_t dw_send_player_id{};
    int32_t dw_receive_player_id{};
    int32_t dw_guild_id{};
    int32_t dw_error_code{};
};

/// Client: accepts or refuses an invitation to a guild.
struct NET_SIC_join_guild_request_reply {
    int32_t dw_receive_player_id{};  // the role that sent the invitation
    int32_t dw_guild_id{};
    bool isReceive{};
};

/// Server: an invitation to a guild was accepted or refused.
struct NET_SIS_join_guild_request_reply {
    int32_t dw_send_player_id{};
    bool isReceive{};
    int32_t dw_error_code{};
};

/// Client: sets the conditions for joining the guild.
struct NET_SIC_Modify_ApplyLevel {
    int16_t nLevel{};     // lowest level, 0 for any
    int16_t nRoot{};      // number of spirit roots; 0 for the sky root, -1 for any
    int16_t nRootType{};  // element 1 to 8; 0 or -1 for any
    int16_t nWuXin{};     // lowest comprehension, 0 for any
    int16_t nAttType{};   // an ActorAttrType, -1 for no condition
    int32_t nAttValue{};  // lowest value of the attribute nAttType
    int16_t nPkValue{};   // 5 means above 5, -5 means below 5, 0 means any
    uint8_t bySex{};      // 0 female, 1 male, 2 any
};

/// Server: the current conditions for joining the guild, with the same values as in NET_SIC_Modify_ApplyLevel.
struct NET_SIS_Modify_ApplyLevel {
    int32_t dwErrorCode{};
    int32_t dwRoleID{};
    FixedText<32> szName{};
    int16_t nLevel{};
    int16_t nRoot{};
    int16_t nRootType{};
    int16_t nWuXin{};
    int16_t nAttType{};
    int32_t nAttValue{};
    int16_t nPkValue{};
    uint8_t bySex{};
};

/// Client: switches the automatic acceptance of applications on or off.
struct NET_SIC_Modify_AutoAgree {
    int32_t nAgree{};  // 1 on, 0 off
};

/// Server: the result of NET_SIC_Modify_AutoAgree.
struct NET_SIS_Modify_AutoAgree {
    int32_t nAgree{};
    int32_t dwErrorCode{};
};

/// Server: notifies all members that the automatic acceptance of applications changed.
struct NET_SIS_Modify_AutoAgree_broad {
    int32_t nZhanli{};
    int32_t nLevel{};
    int32_t nAgree{};
    std::vector<int16_t> szRoleName{};  // UTF-16
};

/// Server: a role joined the guild.
struct NET_SIS_guild_join_broad {
    int32_t dw_role_id{};
    int32_t dwRoleNameID{};
    std::vector<int16_t> szRoleName{};  // UTF-16
};

}  // namespace tyrsk::guild
