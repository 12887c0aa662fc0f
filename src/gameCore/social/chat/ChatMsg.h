#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "gameBase/Prelude.h"
#include "gameConfigs/Constants.h"

namespace tyrsk {

struct NET_SIS_role_char;

/// The channel's bit in a set of channels. A number that is no channel has none, so no set holds it.
constexpr int32_t ChatChannelBit(int channel) {
    return channel >= 0 && channel < Constants::ESCC_NUM ? 1 << channel : 0;
}
inline constexpr int32_t kAllChatChannels = 0xffff;

/// An announcement or a system line, which shows no speaker even when it has one.
constexpr bool IsOfficialChannel(int channel) {
    return channel == Constants::ESCC_Affiche || channel == Constants::ESCC_System;
}

/// One line of chat. It can be shown once the names that its form needs are known.
class ChatMsg {
public:
    /// Asks DataPool for the names.
    explicit ChatMsg(const NET_SIS_role_char& data);
    /// A line that nobody speaks, ready at once.
    ChatMsg(std::string text, uint8_t channel);

    bool IsOfficial() const { return IsOfficialChannel(channel); }
    bool IsFromPlayer() const;
    bool IsNamePrepared() const;
    /// Whether the line has its text afterwards. A text once built stays.
    bool BuildShowContentString();
    /// Whether the role is the sender or the receiver.
    bool UpdateName(int32_t roleId, const std::string& name);

    std::string content;
    uint8_t channel = 0;
    int32_t sender = 0;
    std::optional<std::string> senderName;
    int32_t senderServId = 0;
    int32_t receiver = 0;
    std::optional<std::string> receiverName;
    uint8_t sendSex = 0;
    std::optional<std::string> ShowContentString;

private:
    std::string SpeakerText() const;
};

/// A finished line, shared by the lists that show it.
using ChatMsgPtr = std::shared_ptr<const ChatMsg>;

}  // namespace tyrsk
