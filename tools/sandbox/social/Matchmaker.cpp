// Marriage proposals and arranged marriages. To propose, or to marry their disciples to each other, two players must be
// a team of two. Joint practice and divorce are in family/Couples.cpp.

#include "gameConfigs/Constants.h"
#include "gameProtocal/tyrsk/OwnRole.h"
#include "gameProtocal/tyrsk/marry/Marriage.h"
#include "sandbox/Rules.h"
#include "sandbox/combat/Fight.h"
#include "sandbox/family/Kin.h"
#include "sandbox/social/Relations.h"
#include "sandbox/social/Team.h"
#include "sandbox/social/Villagers.h"

namespace sandbox {
namespace {

struct Courtship {
    /// The role that has proposed to this role and waits for the answer.
    Role* suitor = nullptr;
    /// For an arranged marriage: the disciple whom this player has offered, and the other player.
    Role* offered = nullptr;
    Role* partner = nullptr;
    bool confirmed = false;
};

Role* OtherOfPair(const Role& role) {
    const Team* team = TeamOf(role);
    if (!team || team->members.size() != 2) return nullptr;
    return team->members[&team->Leader() == &role ? 1 : 0];
}

int32_t WhyNotDealWith(Role* other) {
    return !other ? kNeedsTeamOfTwo : other->IsOnline() ? 0 : kRoleOffline;
}

int32_t WhyNotWed(const Role& one, const Role& other) {
    return SpouseOf(one) || SpouseOf(other) ? kAlreadyMarried : 0;
}

// Marriages between players

void AnswerProposal(Role& role, Role& suitor, bool accepted) {
    using Reply = marry::NET_SIS_propose_reply_to_both;
    Role*& waiting = role.State<Courtship>().suitor;
    if (waiting != &suitor) return role.Send(Reply{.dw_error_code = kNoProposal});
    waiting = nullptr;
    if (!accepted) return suitor.Send(Reply{.dw_error_code = kDeclined});

    const Reply reply{suitor.Id(), role.Id(), WhyNotWed(suitor, role)};
    suitor.Send(reply);
    role.Send(reply);
    if (reply.dw_error_code != 0) return;
    Marry(suitor, role);
    Befriend(suitor, role);
    Befriend(role, suitor);
}

// Arranged marriages

bool IsEligible(Role* role) {
    return role && role->leader.Member(role->Id()) == role && !role->IsDead() && !SpouseOf(*role) &&
           ChildhoodLeft(*role) == 0;
}

/// Returns whether one of the two is the other's parent, or both have the same mother.
bool AreKin(const Role& one, const Role& other) {
    const auto isParentOf = [](const Role& parent, const Role& child) {
        return std::ranges::count(parent.record.childs, child.Id()) > 0;
    };
    return isParentOf(one, other) || isParentOf(other, one) ||
           (one.record.mother != 0 && one.record.mother == other.record.mother);
}

/// Marries two disciples, given in any order. Returns an error if they cannot marry each other.
marry::S2C_MarryResult Arrange(Role* one, Role* other) {
    if (!IsEligible(one) || !IsEligible(other) || one->record.bySex == other->record.bySex || AreKin(*one, *other))
        return {kUnfitMatch};
    if (one->record.bySex != Constants::ES_Man) std::swap(one, other);
    Marry(*one, *other);
    return {0, one->Id(), other->Id()};
}

void WithdrawOffer(Role& leader) {
    Courtship& side = leader.State<Courtship>();
    side.offered = side.partner = nullptr;
    side.confirmed = false;
}

/// Cancels an arranged marriage because the team has changed or a player has gone offline. Sends the reason to both
/// players.
void CallOff(Role& leader, int32_t reason) {
    Role* partner = leader.State<Courtship>().partner;
    if (!partner) return;
    for (Role* side : {&leader, partner}) {
        side->Send(marry::S2C_MarryResult{reason});
        WithdrawOffer(*side);
    }
}

void Offer(Role& leader, Role& disciple, Role& other) {
    Courtship &own = leader.State<Courtship>(), &others = other.State<Courtship>();
    own.offered = &disciple;
    own.partner = &other, others.partner = &leader;
    own.confirmed = others.confirmed = false;  // a new choice cancels both confirmations
    other.Send(S2C_UpdateBaseRoleSync{disciple.record});
    other.Send(marry::S2C_MarrySelectRole{0, disciple.Id()});
}

Role& MatchFor(const Role& disciple, Role& villager) {
    const bool man = disciple.record.bySex != Constants::ES_Man;
    const uint8_t sex = man ? Constants::ES_Man : Constants::ES_Woman;
    for (Role* own : villager.disciples) {
        if (IsEligible(own) && own->record.bySex == sex && !AreKin(disciple, *own)) return *own;
    }
    return NewDisciple(villager, FixedText<1>(villager.name).Text() + (man ? "子衿" : "采薇"), sex);
}

void Confirm(Role& leader, Role& other) {
    Courtship &own = leader.State<Courtship>(), &others = other.State<Courtship>();
    if (!own.offered || !others.offered) return leader.Send(marry::S2C_MarrySelectConfirm{kUnfitMatch});
    own.confirmed = true;
    for (Role* side : {&leader, &other}) side->Send(marry::S2C_MarrySelectConfirm{0, leader.Id(), true});
    if (!others.confirmed) return;
    const marry::S2C_MarryResult result = Arrange(own.offered, others.offered);
    for (Role* side : {&leader, &other}) {
        side->Send(result);
        WithdrawOffer(*side);
    }
}

/// Calls `turn` after a short delay, to let a villager answer. Does nothing if `villager` is a player's role, if the
/// player has withdrawn the offer by then, or if the team no longer consists of exactly these two roles.
void VillagersTurn(Role& villager, Role& player, std::function<void(Role& offered)> turn) {
    if (!IsVillager(villager)) return;
    After(kVillagerDelay, [&villager, &player, turn = std::move(turn)] {
        Role* offered = player.State<Courtship>().offered;
        if (offered && OtherOfPair(player) == &villager) turn(*offered);
    });
}

}  // namespace

ANSWER(marry::NET_SIC_male_propose) {
    Role* suitor = RoleOf(session);
    if (!suitor) return;
    Role* other = OtherOfPair(*suitor);
    int32_t error = WhyNotDealWith(other);
    if (error == 0) error = WhyNotWed(*suitor, *other);
    session.Send(marry::NET_SIS_propose_to_both{suitor->Id(), error});
    if (error != 0) return;
    other->State<Courtship>().suitor = suitor;
    other->Send(marry::NET_SIS_propose_to_both{suitor->Id()});
    if (IsVillager(*other)) After(kVillagerDelay, [other, suitor] { AnswerProposal(*other, *suitor, true); });
}

ANSWER(marry::NET_SIC_propose_reply) {
    Role *role = RoleOf(session), *suitor = FindLeader(request.dwSrcRoleID);
    if (role && suitor) AnswerProposal(*role, *suitor, request.bAgree);
}

ANSWER(marry::C2S_AssignMarry) {
    const marry::S2C_MarryResult result = Arrange(RoleOf(session, request.dwManId), RoleOf(session, request.dwWomenId));
    session.Send(marry::S2C_AssignMarry{result.error});
    if (result.error == 0) session.Send(result);
}

ANSWER(marry::C2S_MarrySelectRole) {
    Role *leader = RoleOf(session), *disciple = RoleOf(session, request.dwRoleId);
    if (!leader) return;
    Role* other = OtherOfPair(*leader);
    const int32_t error = IsEligible(disciple) && disciple != leader ? WhyNotDealWith(other) : kUnfitMatch;
    if (error != 0) return session.Send(marry::S2C_MarrySelectRole{error});
    Offer(*leader, *disciple, *other);
    VillagersTurn(*other, *leader, [other, leader](Role& offered) {
        const Role* before = other->State<Courtship>().offered;
        if (Role& match = MatchFor(offered, *other); &match != before) Offer(*other, match, *leader);
    });
}

ANSWER(marry::C2S_MarrySelectConfirm) {
    Role* leader = RoleOf(session);
    if (!leader) return;
    Role* other = OtherOfPair(*leader);
    if (!request.isAgree) {
        WithdrawOffer(*leader);
        if (!other) return;
        WithdrawOffer(*other);
        return other->Send(marry::S2C_MarrySelectConfirm{0, leader->Id(), false});
    }
    if (const int32_t error = WhyNotDealWith(other)) return session.Send(marry::S2C_MarrySelectConfirm{error});
    Confirm(*leader, *other);
    VillagersTurn(*other, *leader, [other, leader](Role&) { Confirm(*other, *leader); });
}

ON(TeamChanged) {
    if (OtherOfPair(event.role) != event.role.State<Courtship>().partner) CallOff(event.role, kNeedsTeamOfTwo);
}

ON(PresenceChanged) {
    if (!event.online) CallOff(event.role, kRoleOffline);
}

}  // namespace sandbox
