#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: proves an account to the gate by name and password; this client uses a ticket instead.
struct NET_C2L_proof {
    FixedUtf8<32> szUserName{};
    int32_t dwType{};
    FixedText<32> szCurVersion{};
    int32_t dw_world_name_crc{};
    FixedUtf8<36> szPsd{};
    FixedUtf8<256> szGUID{};
};

/// Client: presents the account's ticket once the gate connection is up.
struct NET_C2L_proof_sdk_ticketid {
    FixedUtf8<612> szTicketid{};  // the token of the account step
    int32_t nType{};              // distribution channel id
    int32_t eType{};
    FixedText<32> szCurVersion{};
    int32_t dw_world_name_crc{};  // id of the chosen server
    FixedUtf8<128> szCode{};      // verification code of the account step
    FixedUtf8<128> szUserid{};
    std::array<uint8_t, 16> reserved{};
};

/// Gate: whether the ticket was accepted (a reply, despite its prefix).
struct NET_C2L_proof_sdk_ticketid_result {
    int32_t dwErrorID{};
    FixedUtf8<128> szUserid{};
    FixedUtf8<128> szCode{};
};

/// Gate: its verdict on the account, and where the game server is.
struct NET_L2C_proof_result {
    int32_t dw_error_code{};
    int32_t bGuard{};
    int32_t dwIndex{};
    int32_t dwVerifyCode{};  // sent back in NET_SIC_join_game
    int32_t dw_account_id{};
    FixedUtf8<64> szIP{};  // host:port of the game server
    uint8_t special_account{};
    FixedUtf8<128> sz_ThirdID{};
    int32_t n_ThirdType{};
};

/// Gate: the account's place in the waiting queue.
struct NET_L2C_queue {
    int32_t dwPosition{};
    int32_t dw_time{};
};

/// Client: the first message on a game connection, after login or a cross-server hop.
struct NET_SIC_join_game {
    int32_t dw_account_id{};
    FixedUtf8<128> sz_Third_id{};
    int32_t n_ThirdType{};  // distribution channel id
    int32_t dwVerifyCode{};
    FixedUtf8<128> deviceId{};
    int32_t appId{};
    FixedUtf8<128> appVersion{};
    FixedUtf8<128> szChannelType{};
    int32_t nOSType{};             // 11 Android, 8 iOS, 2 Windows
    FixedUtf8<32> szServerName{};  // set on a cross-server hop only
    int32_t dwRoleID{};            // set on a cross-server hop only
    bool bRobot{};
};

/// Server: the result of joining.
struct NET_SIS_join_game {
    int32_t dw_error_code{};
    uint8_t nGMPrivilege{};
};

}  // namespace tyrsk
