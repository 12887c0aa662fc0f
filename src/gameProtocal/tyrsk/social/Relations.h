#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::social {

/// One friend.
struct tagFriendInfo {
    int32_t dwFriendID{};
    int32_t dwFriVal{};  // friendship
    uint8_t byGroup{};
    int16_t nLevel{};
    uint8_t eClassType{};
    uint8_t bySex{};
    uint8_t bOnline{};
    uint8_t byRebirthLv{};
    int32_t n32Rating{};

    int32_t Identity() const { return dwFriendID; }
};

/// One enemy on the player's list.
struct tagEnemyInfo {
    int32_t dwEnemyID{};
    int16_t nLevel{};
    uint8_t byRebirthLv{};
    uint8_t eClassType{};
    uint8_t bySex{};
    uint8_t bOnline{};
    uint8_t isWatch{};
    int16_t killNum{};    // how many times the player killed this enemy
    int16_t beKillNum{};  // how many times this enemy killed the player

    int32_t Identity() const { return dwEnemyID; }
};

/// One blocked role.
struct tagBlackInfo {
    int32_t dwBlackID{};
    int16_t nLevel{};
    uint8_t eClassType{};
    uint8_t bySex{};
    uint8_t bOnline{};
    uint8_t byRebirthLv{};

    int32_t Identity() const { return dwBlackID; }
};

/// One role recommended as a friend.
struct sMakeFriendsItem {
    int32_t dwDestRoleID{};
    int16_t nLevel{};
    uint8_t byRebirthlv{};
    uint8_t eClassType{};
    uint8_t by_sex{};
    int32_t n32Rating{};
};

/// Server: the whole friend list.
struct NET_SIS_send_friend_list {
    std::vector<tagFriendInfo> FriendInfo{};
};

/// Client: adds a friend.
struct NET_SIC_role_make_friend {
    int32_t dwDestRoleID{};
};

/// Server: the result of adding a friend.
struct NET_SIS_role_make_friend {
    int32_t dw_error_code{};
    int32_t dwDestRoleID{};
    int16_t nLevel{};
    uint8_t eClassType{};
    uint8_t by_sex{};
    uint8_t bOnline{};
    int32_t n32Rating{};
    uint8_t byRebirthLv{};
};

/// Client: removes a friend.
struct NET_SIC_role_cancel_friend {
    int32_t dwDestRoleID{};
};

/// Server: a friend was removed.
struct NET_SIS_role_cancel_friend {
    int32_t dwDestRoleID{};
    uint8_t byGroup{};
    int32_t dw_error_code{};
};

/// Client: requests recommendations for new friends.
struct NET_SIC_recommend_friend {};

/// Server: roles that it recommends as friends.
struct NET_SIS_MakeFriendsMany {
    int32_t dw_error_code{};
    std::vector<sMakeFriendsItem> Item{};
};

/// Server: all the player's enemies.
struct NET_SIS_send_enemy_list {
    std::vector<tagEnemyInfo> EnemyInfo{};
};

/// Client: adds an enemy.
struct NET_SIC_add_enemy {
    int32_t dwDestRoleID{};
};

/// Server: an enemy was added.
struct NET_SIS_add_enemy {
    tagEnemyInfo info{};
};

/// Client: removes an enemy.
struct NET_SIC_delete_enemy_list {
    int32_t dwDestRoleID{};
    uint8_t type{};
};

/// Server: an enemy was removed.
struct NET_SIS_delete_enemy_list {
    int32_t dwDestRoleID{};
    int32_t dw_error_code{};
};

/// Server: all roles that the player has blocked.
struct NET_SIS_send_black_list {
    std::vector<tagBlackInfo> BlackInfo{};
};

/// Client: blocks a role.
struct NET_SIC_move_to_black_list {
    int32_t dwDestRoleID{};
};

/// Server: the result of blocking a role.
struct NET_SIS_move_to_black_list {
    int32_t dw_error_code{};
    int32_t dwDestRoleID{};
    uint8_t byOldGroup{};
    int16_t nLevel{};
    uint8_t eClassType{};
    uint8_t by_sex{};
    uint8_t bOnline{};
    uint8_t byRebirthLv{};
};

/// Client: unblocks a role.
struct NET_SIC_delete_black_list {
    int32_t dwDestRoleID{};
};

/// Server: the result of unblocking a role.
struct NET_SIS_delete_black_list {
    int32_t dwDestRoleID{};
    int32_t dw_error_code{};
};

/// Server: a friend or other related role came online.
struct NET_SIS_login_to_relation {
    int32_t dw_role_id{};
};

/// Server: a friend or other related role went offline.
struct NET_SIS_logout_to_relation {
    int32_t dw_role_id{};
    int32_t nRating{};
    int16_t level{};
};

}  // namespace tyrsk::social
