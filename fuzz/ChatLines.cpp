#include "Target.h"
#include "Victim.h"
#include "Zevrin.CoreModule/CodingHelper.h"
#include "engine/text/RichText.h"
#include "gameCore/social/chat/ChatLinks.h"
#include "gameCore/social/chat/ChatMsg.h"
#include "gameProtocal/tyrsk/Chat.h"

namespace fuzz {
namespace {

using namespace tyrsk;

constexpr size_t kLongestLine = 256;
constexpr int32_t kSpeaker = 100002;

Seeds Links() {
    Seeds seeds;
    for (const char* id : {"500000000007", "100002", "pos:1002-15,12", "team", "openui:BagView:2", "roleID:100002"}) {
        seeds.push_back(BytesOf("0" + ChatLinks::Write(id, "看") + "<sprite=9>"));
    }
    return seeds;
}

/// Another role says the line in the chat channel that the first byte selects. The player then clicks every link in it.
FUZZ(chat_links, Links) {
    if (input.empty() || input.size() > kLongestLine) return;
    Victim& victim = Victim::Current("Chat|Wilds");
    const std::string_view text = TextOf(input.subspan(1));
    const NET_SIS_role_char message{.dwSrcRoleID = kSpeaker,
                                    .byChannel = static_cast<uint8_t>(input[0] % 12),
                                    .szMsg = CodingHelper::GetUnicodeChars(text)};
    victim.Receive(*Packet::Creat(message));

    RichText line;
    line.Parse(text);
    for (const RichText::Link& link : line.links) ChatLinks::Follow(link.id, ChatMsg(message), {});
    victim.Step();
    victim.Draw();
}

}  // namespace
}  // namespace fuzz
