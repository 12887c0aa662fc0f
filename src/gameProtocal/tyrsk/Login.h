#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk {

/// Client: logs in to the gate with a name and password. This client uses NET_C2L_proof_sdk_ticketid instead.
struct NET_C2L_proof {
    FixedUtf8<32> szUserName{};
    int32_t dwType{};
    FixedText<32> szCurVersion{};
    int32_t dw_world_name_crc{};
    FixedUtf8<36> szPsd{};
    FixedUtf8<256> szGUID{};
};

/// Client: logs in to the gate with the account's ticket.
struct NET_C2L_proof_sdk_ticketid {
    FixedUtf8<612> szTicketid{};  // the token from the account server
    int32_t nType{};              // distribution channel id
    int32_t eType{};
    FixedText<32> szCurVersion{};
    int32_t dw_world_name_crc{};  // id of the chosen server
    FixedUtf8<128> szCode{};      // the verification code from the account server
    FixedUtf8<128> szUserid{};
    std::array<uint8_t, 16> reserved{};
};

/// Gate: whether it accepted the ticket. Despite its C2L prefix, this is a reply.
struct NET_C2L_proof_sdk_ticketid_result {
    int32_t dwErrorID{};
    FixedUtf8<128> szUserid{};
    FixedUtf8<128> szCode{};
};

/// Gate: the result of the login, and the address of the game server.
struct NET_L2C_proof_result {
    int32_t dw_error_code{};
    int32_t bGuard{};
    int32_t dwIndex{};
    int32_t dwVerifyCode{};  // the client sends it back in NET_SIC_join_game
    int32_t dw_account_id{};
    FixedUtf8<64> szIP{};  // address of the game server, as host:port
    uint8_t special_account{};
    FixedUtf8<128> sz_ThirdID{};
    int32_t n_ThirdType{};
};

/// Gate: the account's position in the waiting queue.
struct NET_L2C_queue {
    int32_t dwPosition{};
    int32_t dw_time{};
};

/// Client: the first message on every game connection, after the login and after a change of server.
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
    FixedUtf8<32> szServerName{};  // only for a change of server
    int32_t dwRoleID{};            // only for a change of server
    bool bRobot{};
};

/// Server: the result of NET_SIC_join_game.
struct NET_SIS_join_game {
    int32_t dw_error_code{};
    uint8_t nGMPrivilege{};
};

}  // namespace tyrsk
