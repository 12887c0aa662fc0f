#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/social/chat/ChatMsg.h"

namespace tyrsk {

class ChatListPanel;

/// The chat strip of the HUD, GameUI's `mSimpleChatView`. It receives every line first: it keeps the lines that wait
/// for a name, shows the channels that the player has chosen, and passes all lines to the chat window.
class ChatSimpleView : public Component, public DataPool::RoleNameListener {
public:
    static constexpr const char* FilterFlagSaveKey = "ChatSimpleViewFilterFlag";
    /// The largest number of waiting lines. When a new one exceeds it, the oldest is dropped.
    static constexpr size_t kMostPreparing = 256;

    /// Adds a notice to an `ESCC_` channel. Does nothing while no GameUI exists.
    static void Post(std::string text, uint8_t channelId);

    void AddChatItem(const NET_SIS_role_char& chatData);
    void AddChatItem(std::string text, uint8_t channelId);
    /// Adds a line that already has its text.
    void AddChatItem(const ChatMsgPtr& chatMsg);
    /// Sets the shown channels, removes the lines of the others, and saves the choice for later runs.
    void SetChannelFilterFlag(int32_t flag);
    void OnRoleNameUpdated(int32_t roleId, const std::string& nameStr) override;

private:
    DECLARED(ChatSimpleView);

    void OnCreate() override;
    void OnClicked();
    void OnSettingClicked();

    Ref<ChatListPanel> chatList;
    int32_t filterFlag = kAllChatChannels;
    std::vector<std::shared_ptr<ChatMsg>> preparingMsgs;
};

}  // namespace tyrsk
