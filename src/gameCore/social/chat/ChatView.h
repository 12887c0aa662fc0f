#pragma once

#include <array>
#include <deque>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "gameCore/data/DataPool.h"
#include "gameCore/social/chat/ChatMsg.h"
#include "gameCore/ui/GameView.h"

namespace engine {
class Dropdown;
class InputField;
class Label;
}  // namespace engine

namespace tyrsk {

class ChatListPanel;
class EmojiItem;
class GMCommand;
class TabView;
struct BaseRoleSync;

/// The chat window. It is pre-placed, so its pages fill while it is closed, and they end with GameUI at the logout.
class ChatView : public GameView, public DataPool::RoleNameListener {
public:
    void AddChatItem(const ChatMsgPtr& msg);
    /// Turns to a private talk with that role, also while its name is on its way.
    void SetChatTarget(int32_t targetRoleId);
    /// Nothing for a channel in which the player cannot speak.
    void SelectChannel(int channel);
    void OnRoleNameUpdated(int32_t roleId, const std::string& nameStr) override;
    void OnOpend() override;

    // Sending: ChatViewSend.cpp

    void SendMsg();
    /// Masks the banned words, and checks nothing else. The target counts only in the private channel.
    static void SendChat(std::string_view text, uint8_t channel, int32_t targetRoleId);
    /// Costs silver, and asks first unless the player has said not to.
    static void SendWorldChat(const std::string& text);
    /// Notes a public line of the player's as the server echoes it, for the pauses between lines.
    void AddContentToOldCache(std::string text);
    void PushSendedList(const std::string& text);
    std::optional<std::string> SelectPrevFromSendedList();
    std::optional<std::string> SelectNextFromSendedList();

    // Tags in the input: ChatViewTags.cpp. Null inserts nothing.

    void InsertItem(const GameItemGrid* grid);
    void InsertPet(const pet::tagPetInfo* pet);
    void InsertRole(const BaseRoleSync* role);
    void InsertSprite(int32_t spriteId);
    void InsertEmoji(const EmojiItem* emoji);
    void SendCurrentPlayerPosition();

    /// The end of the sprite or the links that cover a byte of the text, or else that position itself. All from the
    /// first link to the last counts as one.
    static size_t FindCurrentSpecialTagEnd(std::string_view text, size_t position);
    /// The numbers of the first links, in order.
    static void GetLinkedItemIdsFromContent(std::string_view text, std::span<int64_t> fillIds);
    /// Refuses what is typed into a tag. `charIndex` counts UTF-16 units.
    static char32_t OnValidateInput(const std::string& text, int charIndex, char32_t addedChar);

    Ref<InputField> input;

private:
    DECLARED(ChatView);
    static constexpr int kPageCount = 8;

    struct OldMsg {
        std::string text;
        float time;
    };
    enum class CaretAfter { AtInsert, AtEnd };

    void OnCreate() override;
    void OnUpdate() override;

    void OnChannelPageSelectChanged(TabView* tabs);
    void OnChannelSelectChanged();
    void OnChatListScrollValueChanged(Vec2 position);
    void OnValueChanged(const std::string& text);
    void OnOpenGMClicked();

    uint8_t SelectedChannel() const;
    void RefreshTargetShow();
    void SetScrollLocked(bool locked);
    void SetUpGMPanel();
    /// The text key of the reason why the player may not say this now; null when there is none.
    const char* FindRefusal(const std::string& text, uint8_t channel) const;
    void Insert(std::string_view insert, CaretAfter caret);

    Ref<ChatListPanel> chatList;
    Ref<Dropdown> channelSelect;
    Ref<Label> targetLabel;
    Ref<Node> scrollLockShow;
    Ref<Node> btnOpenGM;
    /// Only a game master's window keeps it.
    Ref<GMCommand> gmPanel;

    std::array<std::vector<ChatMsgPtr>, kPageCount> pages;
    int curPageIndex = 0;
    bool chatListScrollLocked = false;
    int32_t currentChatTargetRole = 0;
    std::deque<OldMsg> oldMsgs;
    std::vector<std::string> sendedList;
    int currentSelectSendedIndex = 0;
};

}  // namespace tyrsk
