#include "gameCore/social/chat/ChatMsg.h"

#include "Zevrin.CoreModule/CodingHelper.h"
#include "Zevrin.CoreModule/Format.h"
#include "engine/text/RichText.h"
#include "engine/text/SpokenText.h"
#include "gameCore/data/DataPool.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/data/servers/CustomServerlistData.h"
#include "gameProtocal/tyrsk/Chat.h"

namespace tyrsk {
namespace {

constexpr const char* kManColor = "#699eff";
constexpr const char* kWomanColor = "#f86bb4";

std::optional<std::string> RequestName(int32_t roleId) {
    const std::string* name = roleId > 0 ? DataPool::Instance().RequestRoleName(roleId) : nullptr;
    return name ? std::optional(AsWritten(*name)) : std::nullopt;
}

std::string ServerPrefix(int32_t servId) {
    if (servId == 0) return {};
    const CustomServerlistData* servers = CustomServerlistData::Instance();
    return Format("[{0}]", servers ? servers->TryGetServerName(servId).value_or("") : "");
}

}  // namespace

std::string WithoutDisguise(std::string written) {
    // The tags that the chat window inserts, and underlining.
    return AsSpoken(std::move(written), {"<link=", "</link>", "<color=green>", "</color>", "<sprite=", "<u>", "</u>"});
}

ChatMsg::ChatMsg(const NET_SIS_role_char& data)
    : content(CodingHelper::DecodeUnicode(data.szMsg)),
      channel(data.byChannel),
      sender(data.dwSrcRoleID),
      senderName(RequestName(sender)),
      senderServId(data.dwWorldId),
      receiver(data.dwDestRoleID),
      receiverName(RequestName(receiver)),
      sendSex(data.bySex) {}

ChatMsg::ChatMsg(std::string text, uint8_t channel)
    : content(std::move(text)), channel(channel), ShowContentString(content) {}

bool ChatMsg::IsFromPlayer() const {
    return sender == Cache<RoleRegion>().playerRoleId();
}

bool ChatMsg::IsNamePrepared() const {
    if (IsOfficial()) return true;
    if (channel == Constants::ESCC_Map || channel > Constants::ESCC_System) return false;  // they cannot show speakers
    if (sender > 0 && !senderName) return false;
    return channel != Constants::ESCC_Secret || receiver <= 0 || receiverName;
}

bool ChatMsg::BuildShowContentString() {
    if (ShowContentString) return true;
    if (IsOfficial() || (sender == 0 && receiver == 0)) {
        ShowContentString = content;
    } else if (IsNamePrepared()) {
        ShowContentString = SpeakerText() + ":" + WithoutDisguise(content);
    }
    return ShowContentString.has_value();
}

std::string ChatMsg::SpeakerText() const {
    const auto colored = [this](const std::string& words) {
        return Format("<color={0}>{1}</color>", sendSex == Constants::ES_Man ? kManColor : kWomanColor, words);
    };
    if (channel != Constants::ESCC_Secret) return ServerPrefix(senderServId) + colored(senderName.value_or(""));
    return colored(IsFromPlayer() ? "您对" + receiverName.value_or("") + "说" : senderName.value_or("") + "对您说");
}

bool ChatMsg::UpdateName(int32_t roleId, const std::string& name) {
    if (roleId == sender) senderName = AsWritten(name);
    if (roleId == receiver) receiverName = AsWritten(name);
    return roleId == sender || roleId == receiver;
}

}  // namespace tyrsk
