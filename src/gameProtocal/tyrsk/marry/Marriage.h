#pragma once

#include "gameProtocal/Wire.h"

namespace tyrsk::marry {

/// Client: proposes marriage.
struct NET_SIC_male_propose {
    int32_t dwDestRoleID{};
};

/// Server: a role proposed marriage.
struct NET_SIS_propose_to_both {
    int32_t dwSrcRoleID{};
    int32_t dw_error_code{};
};

/// Client: accepts or refuses a marriage proposal.
struct NET_SIC_propose_reply {
    int32_t dwSrcRoleID{};
    bool bAgree{};
};

/// Server: two roles married, or the marriage failed.
struct NET_SIS_propose_reply_to_both {
    int32_t dwSrcRoleID{};
    int32_t dwDesRoleID{};
    int32_t dw_error_code{};
};

/// Client: requests a divorce.
struct NET_SIC_role_divorce {
    int32_t dwSrcRoleID{};
};

/// Server: two roles divorced.
struct NET_SIS_remote_role_divorce {
    int32_t dw_error_code{};
    int32_t src_dw_role_id{};
    int32_t desc_dw_role_id{};  // the former spouse
};

/// Client: invites a role's spouse to joint practice.
struct NET_SIC_invite_practice {
    int32_t dwSrcRoleID{};
    int32_t dwDestRoleID{};
};

/// Client: accepts or refuses an invitation to joint practice.
struct NET_SIC_invite_practice_reply {
    int32_t dwSrcRoleID{};
    bool bAgree{};
};

/// Server: joint practice started.
struct NET_SIS_invite_practice_to_both {
    int32_t nError{};
    int32_t dwSrcRoleID{};
    FixedText<8> szSrcRoleName{};
    FixedText<8> szSrcOwnerName{};
    int32_t dwDestRoleID{};
    FixedText<8> szDestRoleName{};
    FixedText<8> szDestOwnerName{};
};

/// Server: notifies the inviter of the state of the invitation.
struct NET_SIS_invite_practice_to_src {
    int32_t dwSrcRoleID{};
    int32_t dwDesRoleID{};
    int32_t timeLeft{};
    int32_t nError{};
};

/// Client: stops joint practice.
struct NET_SIC_cancel_practice {
    int32_t dwRoleId{};
};

/// Server: the result of stopping joint practice.
struct NET_SIS_cancel_practice {
    int32_t nError{};
};

/// Client: marries two of the player's disciples to each other.
struct C2S_AssignMarry {
    int32_t dwManId{};
    int32_t dwWomenId{};
};

/// Server: the result of C2S_AssignMarry.
struct S2C_AssignMarry {
    int32_t nError{};
};

/// Client: selects a disciple for a marriage arranged with another player.
struct C2S_MarrySelectRole {
    int32_t dwRoleId{};
};

/// Server: the disciple that the other player selected.
struct S2C_MarrySelectRole {
    int32_t nError{};
    int32_t dwRoleId{};
};

/// Client: confirms or refuses an arranged marriage.
struct C2S_MarrySelectConfirm {
    bool isAgree{};
};

/// Server: a player confirmed or refused an arranged marriage.
struct S2C_MarrySelectConfirm {
    int32_t nError{};
    int32_t dwRoleId{};  // that player's role
    bool isAgree{};
};

/// Server: the disciples of two players married, or the marriage failed.
struct S2C_MarryResult {
    int32_t error{};
    int32_t dwManId{};
    int32_t dwWomanId{};
};

}  // namespace tyrsk::marry
