#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/guild/GuildRecords.h"

namespace tyrsk::guild {

/// Client: applies to a guild.
struct NET_SIC_join_guild_recruit {
    int32_t dw_guild_id{};
};

/// Server: the result of applying.
struct NET_SIS_join_guild_recruit {
    int32_t dw_guild_id{};
    int32_t dw_error{};
};

/// Client: withdraws an application.
struct NET_SIC_leave_guild_recruit {
    int32_t dwGuildID{};
};

/// Server: the result of withdrawing.
struct NET_SIS_leave_guild_recruit {
    int32_t dwGuildID{};
    int32_t dw_error{};
};

/// Client: applies to every guild at once.
struct NET_SIC_join_all_guild_recruit {};

/// Server: the result of applying to every guild.
struct NET_SIS_join_all_guild_recruit {
    int32_t dwJoinTime{};
    int32_t dwError{};
};

/// Server: the guilds that the player has applied to.
struct NET_SIS_join_guild_recruit_list {
    std::vector<int32_t> dw_guild_id{};
};

/// Client: asks for the guild's applicants.
struct NET_SIC_query_guild_recruit {};

/// Server: the guild's applicants.
struct NET_SIS_query_guild_recruit {
    bool bInit{};  // starts the list afresh
    std::vector<tag_guild_recruit_info> p_data{};
};

/// Server: somebody has applied to the guild.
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

/// Server: an applicant, perhaps the player, was refused.
struct NET_SIS_noagree_join {
    int32_t dwRoleID{};
    int32_t dwErrorCode{};
};

/// Client: invites a role into the guild.
struct NET_SIC_join_guild_request {
    int32_t dw_request_player_id{};  // the invited role
    int32_t dw_guild_id{};
};

/// Server: an invitation, or its echo to the inviter.
struct NET_SIS_join_guild_request {
    int32_t dw_send_player_id{};
    int32_t dw_receive_player_id{};
    int32_t dw_guild_id{};
    int32_t dw_error_code{};
};

/// Client: answers an invitation.
struct NET_SIC_join_guild_request_reply {
    int32_t dw_receive_player_id{};  // the inviter
    int32_t dw_guild_id{};
    bool isReceive{};
};

/// Server: the outcome of an invitation.
struct NET_SIS_join_guild_request_reply {
    int32_t dw_send_player_id{};
    bool isReceive{};
    int32_t dw_error_code{};
};

/// Client: sets the guild's join conditions.
struct NET_SIC_Modify_ApplyLevel {
    int16_t nLevel{};     // least level, 0 for any
    int16_t nRoot{};      // number of spirit roots: 0 the sky root, -1 any
    int16_t nRootType{};  // element 1-8; 0 and -1 for any
    int16_t nWuXin{};     // least comprehension, 0 for any
    int16_t nAttType{};   // an ActorAttrType, -1 for none
    int32_t nAttValue{};  // its least value
    int16_t nPkValue{};   // n: above n, -n: below n, 0 any
    uint8_t bySex{};      // 0 female, 1 male, 2 any
};

/// Server: the join conditions now in force, coded as in the request.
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

/// Client: switches the automatic acceptance of applicants.
struct NET_SIC_Modify_AutoAgree {
    int32_t nAgree{};  // 1 on, 0 off
};

/// Server: the result of switching automatic acceptance.
struct NET_SIS_Modify_AutoAgree {
    int32_t nAgree{};
    int32_t dwErrorCode{};
};

/// Server: tells the members that automatic acceptance changed.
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
