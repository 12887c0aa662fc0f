#pragma once

#include "gameProtocal/Wire.h"
#include "gameProtocal/tyrsk/ItemRecords.h"
#include "gameProtocal/tyrsk/pet/Pet.h"

namespace tyrsk {

/// Client: a chat message from the player.
struct NET_SIC_role_char {
    int32_t dwDestRoleID{};  // the receiver of a private message
    int32_t dwRoleNameCrc{};
    uint8_t byChannel{};  // an ESCC_ channel
    uint8_t byAutoReply{};
    int32_t dw_safe_code{};
    std::array<int64_t, 5> m_itemList{};  // serials of the items and pets linked in the text, in order
    std::vector<int16_t> szMsg{};         // UTF-16
};

/// Server: a chat message, or an error for the player's own message.
struct NET_SIS_role_char {
    int32_t dw_error_code{};
    int32_t dwSrcRoleID{};   // 0 for a message without a speaker
    int32_t dwDestRoleID{};  // the receiver of a private message
    uint8_t byChannel{};     // an ESCC_ channel
    uint8_t byAutoReply{};
    uint8_t bGM{};
    uint8_t bySex{};
    uint8_t nVipLv{};
    int64_t voiceId{};
    int32_t dwWorldId{};           // the speaker's server, 0 for this one
    std::vector<int16_t> szMsg{};  // UTF-16
};

/// Server: the items, equipment and pets that chat messages link to.
struct NET_SIS_chat_item {
    std::vector<tagItem> byData{};
    std::vector<tagEquip> byEquip{};
    std::vector<pet::tagPetInfo> byPet{};
};

/// Server: a notice for one or more places on the screen.
struct NET_S2C_HearSayChannel3D {
    int32_t nChannel{};              // bits: 0x1 notice bar, 0x4 team, 0x8 guild, 0x100 system, 0x200 personal
    std::vector<int16_t> cBuffer{};  // UTF-16
};

}  // namespace tyrsk
