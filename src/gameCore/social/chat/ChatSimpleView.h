#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/social/chat/ChatMsg.h"

namespace tyrsk {

class ChatListPanel;

/// The chat strip of the HUD, GameUI's `mSimpleChatView`. Every line passes through it: it holds those that wait for a
/// name, shows the channels that the player has chosen, and hands all of them to the chat window.
class ChatSimpleView : public Component, public DataPool::RoleNameListener {
public:
    static constexpr const char* FilterFlagSaveKey = "ChatSimpleViewFilterFlag";
    /// Beyond this the oldest waiting line is given up.
    static constexpr size_t kMostPreparing = 256;

    /// A notice in an `ESCC_` channel. Nothing outside the game.
    static void Post(std::string text, uint8_t channelId);

    void AddChatItem(const NET_SIS_role_char& chatData);
    void AddChatItem(std::string text, uint8_t channelId);
    /// A line that has its text.
    void AddChatItem(const ChatMsgPtr& chatMsg);
    /// The channels to show from now on, also in later runs.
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
