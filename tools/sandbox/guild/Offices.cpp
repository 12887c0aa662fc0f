// The management of a guild: the positions of its members, its level, its texts and its rules.

#include "gameProtocal/tyrsk/guild/GuildInfo.h"
#include "gameProtocal/tyrsk/guild/Members.h"
#include "gameProtocal/tyrsk/guild/Recruitment.h"
#include "sandbox/Rules.h"
#include "sandbox/guild/Guild.h"

namespace sandbox {
namespace {

using namespace Constants;
using namespace guild;
using namespace guild_error;

/// Returns whether a position is higher than another one. Lower codes are higher positions, except 0, which is the
/// ordinary member.
bool Outranks(int32_t position, int32_t other) {
    return position != EGMP_BangZhong && (other == EGMP_BangZhong || position < other);
}

int32_t PositionOf(Role& member) {
    return member.State<Membership>().position;
}

/// Returns the member with this id if the sender's position is higher. Otherwise sends an error and returns null.
Role* Subordinate(const Officeholder& sender, int32_t roleId) {
    if (!sender.MayElseRefuse()) return nullptr;
    Role* member = sender.guild->FindMember(roleId);
    const int32_t error = !member ? kNotListed : Outranks(PositionOf(*sender.role), PositionOf(*member)) ? 0 : kNoRight;
    return sender.Refuses(error) ? nullptr : member;
}

int32_t WhyNotAppoint(const Officeholder& sender, Role& member, int32_t position) {
    if (position < 0 || position >= EGMP_End) return kBadValue;
    if (!Outranks(PositionOf(*sender.role), position)) return kNoRight;
    const Guild& guild = *sender.guild;
    const auto holds = [&](Role* other) { return other != &member && PositionOf(*other) == position; };
    if (std::ranges::count_if(guild.members, holds) >= guild.Tmpl().positionLimitPeople.at(position))
        return kPositionFull;
    const bool fit = member.record.nLevel >= guild.base.nPosLevel[position] &&
                     member.State<Membership>().totalContribution >= guild.base.nPosContribution[position];
    return fit ? 0 : kUnfitForPosition;
}

}  // namespace

ANSWER(NET_SIC_synchronize_guild_info) {
    if (const Officeholder sender(session, Office::Member); !sender.error)
        session.Send(NET_SIS_synchronize_guild_info{sender.guild->Description()});
}

// Members

ANSWER(NET_SIC_guild_get_all_member) {
    if (const Officeholder sender(session, Office::Member); !sender.error) sender.guild->SendMembers(*sender.role);
}

ANSWER(NET_SIC_guild_appoint) {
    const Officeholder sender(session, Office::Deputy);
    Role* member = Subordinate(sender, request.dw_role_id);
    if (!member || sender.Refuses(WhyNotAppoint(sender, *member, request.ePos))) return;
    sender.guild->Broadcast(NET_SIS_guild_appoint_broad{sender.role->Id(), member->Id(), request.ePos, member->name});
    sender.guild->SetPosition(*member, uint8_t(request.ePos));
}

ANSWER(NET_SIC_guild_trunover) {
    const Officeholder sender(session, Office::Leader);
    Role* heir = Subordinate(sender, request.dw_role_id);
    if (!heir) return;
    sender.guild->Broadcast(NET_SIS_guild_trunover_broad{sender.role->Id(), heir->Id(), heir->name});
    sender.guild->SetPosition(*sender.role, EGMP_BangZhong);
    sender.guild->SetPosition(*heir, EGMP_BangZhu);
    Guilds::Instance().PushList();
}

ANSWER(NET_SIC_guild_kick) {
    const Officeholder sender(session, Office::Deputy);
    if (Role* member = Subordinate(sender, request.dw_role_id))
        sender.guild->SeeOff(*member, NET_SIS_guild_kick_broad{member->Id()});
}

// The level and the texts

ANSWER(NET_SIC_upgrede_level) {
    const Officeholder sender(session, Office::Leader);
    if (!sender.MayElseRefuse()) return;
    Guild& guild = *sender.guild;
    const int32_t price = guild.Tmpl().needMoney;
    if (sender.Refuses(!config::GuildTmpl::Find(guild.base.byLevel + 1) ? kTopLevel
                       : guild.base.nFund < price                       ? kNoFunds
                                                                        : 0))
        return;
    guild.base.nFund -= price;
    ++guild.base.byLevel;
    guild.PushDescription();  // first, because the client's text about the new level uses this data
    guild.Broadcast(NET_SIS_guild_upgrade{.byNewLevel = guild.base.byLevel});
    Guilds::Instance().PushList();
}

ANSWER(NET_SIC_guild_tenet_change) {
    const Officeholder sender(session, Office::Leader);
    if (!sender.MayElseRefuse()) return;
    sender.guild->tenet = request.szTenet;
    sender.guild->Broadcast(NET_SIS_guild_tenet_change_broad{sender.role->Id(), sender.role->name, request.szTenet});
}

ANSWER(NET_SIC_guild_symbol) {
    const Officeholder sender(session, Office::Leader);
    if (!sender.MayElseRefuse()) return;
    sender.guild->symbol = request.szSymbol;
    sender.guild->Broadcast(NET_SIS_guild_symbol_broad{sender.role->Id(), request.szSymbol});
    Guilds::Instance().PushList();
}

// Rules

ANSWER(NET_C2S_Change_Position_Info) {
    const Officeholder sender(session, Office::Leader);
    const auto& rules = request;
    session.Send(NET_S2C_Change_Position_Info{sender.error, rules.szPosName0, rules.szPosName3, rules.szPosName4,
                                              rules.szPosName5, rules.szPosName6, rules.nPosContribution,
                                              rules.nPosLevel, rules.byPosWareExchange, rules.byPosSkillExchange});
    if (sender.error) return;
    tagGuildBase& base = sender.guild->base;
    sender.guild->NamePositions(rules);
    base.nPosContribution = rules.nPosContribution;
    base.nPosLevel = rules.nPosLevel;
    base.byPosWareExchange = rules.byPosWareExchange;
    base.byPosSkillExchange = rules.byPosSkillExchange;
    sender.guild->PushDescription(sender.role);
}

ANSWER(NET_C2S_Change_Guild_Kick) {
    const Officeholder sender(session, Office::Leader);
    const auto& [years, sin, kills, automatic] = request;
    session.Send(NET_S2C_Change_Guild_Kick{sender.error, years, sin, kills, automatic});
    if (sender.error) return;
    tagGuildBase& base = sender.guild->base;
    std::tie(base.nKickYear, base.nKickPkValue, base.nKickKillMember, base.bAutoKick) =
        std::tie(years, sin, kills, automatic);
    sender.guild->PushDescription(sender.role);
}

ANSWER(NET_SIC_Modify_ApplyLevel) {
    const Officeholder sender(session, Office::Deputy);
    if (sender.error) return session.Send(NET_SIS_Modify_ApplyLevel{sender.error});
    const auto& [level, roots, element, comprehension, attribute, amount, sin, sex] = request;
    tagGuildBase& base = sender.guild->base;
    std::tie(base.nApplyLevel, base.nApplyRoot, base.nApplyRootType, base.nApplyWuXin, base.nApplyAttType,
             base.nApplyAttValue, base.nApplyPkValue, base.byApplySex) =
        std::tie(level, roots, element, comprehension, attribute, amount, sin, sex);
    sender.guild->Broadcast(NET_SIS_Modify_ApplyLevel{0, sender.role->Id(), sender.role->name, level, roots, element,
                                                      comprehension, attribute, amount, sin, sex});
    Guilds::Instance().PushList();
}

ANSWER(NET_SIC_Modify_AutoAgree) {
    const Officeholder sender(session, Office::Deputy);
    session.Send(NET_SIS_Modify_AutoAgree{request.nAgree, sender.error});
    if (sender.error) return;
    tagGuildBase& base = sender.guild->base;
    base.nAutoAgree = request.nAgree > 0;
    sender.guild->Broadcast(NET_SIS_Modify_AutoAgree_broad{0, base.nApplyLevel, base.nAutoAgree,
                                                           CodingHelper::GetUnicodeChars(sender.role->name)});
}

}  // namespace sandbox
