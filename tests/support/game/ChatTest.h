#pragma once

#include <string>

#include "Zevrin.CoreModule/CodingHelper.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/social/chat/ChatView.h"
#include "gameProtocal/tyrsk/Chat.h"
#include "support/game/WorldTest.h"

namespace support {

/// A WorldTest in which the client knows the names of the player and of one other role.
class ChatTest : public WorldTest {
protected:
    static constexpr int32_t kSu = 21, kStranger = 22;

    ChatTest() {
        Name(kPlayerId, "林清玄");
        Name(kSu, "苏小婉");
    }

    static tyrsk::ChatView& Chat() { return *tyrsk::GameUI::Loaded<tyrsk::ChatView>(); }
    static void Name(int32_t roleId, const std::string& name) { tyrsk::DataPool::Instance().SetRoleName(roleId, name); }

    /// Returns a chat message. The player is male, and all other speakers are female.
    static tyrsk::NET_SIS_role_char Line(uint8_t channel, int32_t from, const std::string& text, int32_t to = 0) {
        return {.dwSrcRoleID = from,
                .dwDestRoleID = to,
                .byChannel = channel,
                .bySex = from == kPlayerId,
                .szMsg = zevrin::CodingHelper::GetUnicodeChars(text)};
    }
    void Hear(uint8_t channel, int32_t from, const std::string& text, int32_t to = 0) {
        Receive(Line(channel, from, text, to));
        Step();
    }
};

}  // namespace support
