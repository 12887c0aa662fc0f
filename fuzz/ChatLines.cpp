#include "Target.h"
#include "Victim.h"
#include "Zevrin.CoreModule/CodingHelper.h"
#include "engine/text/RichText.h"
#include "gameCore/social/chat/ChatLinks.h"
#include "gameCore/social/chat/ChatMsg.h"
#include "gameProtocal/tyrsk/Chat.h"
#include "sandbox/world/Role.h"
#include "support/game/RoleSteps.h"

namespace fuzz {
namespace {

using namespace tyrsk;

constexpr size_t kLongestLine = 256;

Seeds Links() {
    Seeds seeds;
    for (const char* id : {"500000000007", "100002", "pos:1002-15,12", "team", "openui:BagView:2", "roleID:100002"}) {
        seeds.push_back(BytesOf("0" + ChatLinks::Write(id, "看") + "<sprite=9>"));
    }
    return seeds;
}

/// Someone says the line in the channel of the first byte, and the player follows every link in it.
FUZZ(chat_links, Links) {
    if (input.empty() || input.size() > kLongestLine) return;
    Victim& victim = Victim::Current();
    const std::string_view text = TextOf(input.subspan(1));
    const NET_SIS_role_char message{.dwSrcRoleID = support::LeaderOf(victim.servers).disciples.front()->Id(),
                                    .byChannel = static_cast<uint8_t>(input[0] % 12),
                                    .szMsg = CodingHelper::GetUnicodeChars(text)};
    victim.Receive(message);

    RichText line;
    line.Parse(text);
    for (const RichText::Link& link : line.links) ChatLinks::Follow(link.id, ChatMsg(message), {});
    victim.player.Step();
}

}  // namespace
}  // namespace fuzz
