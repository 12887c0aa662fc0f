#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "gameBase/Prelude.h"
#include "gameConfigs/Constants.h"

namespace tyrsk {

struct NET_SIS_role_char;

/// Returns the channel's bit in a set of channels, or 0 for an unknown channel.
constexpr int32_t ChatChannelBit(int channel) {
    return channel >= 0 && channel < Constants::ESCC_NUM ? 1 << channel : 0;
}
inline constexpr int32_t kAllChatChannels = 0xffff;

/// Whether the channel has announcements or system lines. These never show a speaker.
constexpr bool IsOfficialChannel(int channel) {
    return channel == Constants::ESCC_Affiche || channel == Constants::ESCC_System;
}

/// Returns what a player has written, so that it cannot look like a line from the server: nothing in it can begin a
/// line of its own, and the only colour is that of links.
std::string WithoutDisguise(std::string written);

/// One chat line. It can be shown once all names in its text are known.
class ChatMsg {
public:
    /// Requests the names from DataPool.
    explicit ChatMsg(const NET_SIS_role_char& data);
    /// Creates a line without a speaker. It can be shown at once.
    ChatMsg(std::string text, uint8_t channel);

    bool IsOfficial() const { return IsOfficialChannel(channel); }
    bool IsFromPlayer() const;
    bool IsNamePrepared() const;
    /// Builds the shown text once. Returns false while that is not possible, for example because a name is missing.
    bool BuildShowContentString();
    /// Stores the name if the role is the sender or the receiver. Returns false for any other role.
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

/// A chat line whose ShowContentString is ready. All lists that show the line share this object.
using ChatMsgPtr = std::shared_ptr<const ChatMsg>;

}  // namespace tyrsk
