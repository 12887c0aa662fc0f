#pragma once

#include <deque>
#include <map>
#include <memory>
#include <set>

#include "Zevrin.CoreModule/OrderedMap.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameConfigs/Constants.h"
#include "gameConfigs/tables/GuildTmpl.h"
#include "gameProtocal/tyrsk/guild/GuildRecords.h"
#include "gameProtocal/tyrsk/guild/Warehouse.h"
#include "sandbox/items/Item.h"
#include "sandbox/world/Creature.h"
#include "sandbox/world/Role.h"

namespace sandbox {

class Guild;

/// Error codes: the client shows the text "E_Guild_<code>".
namespace guild_error {
enum : int32_t {
    kNotAMember = 1,
    kNoRight,
    kNoSuchGuild,
    kOtherHasGuild,
    kGuildFull,
    kUnqualified,
    kNotListed,
    kNoName,
    kNameInUse,
    kNoToken,
    kNoYuanbao,
    kNoFunds,
    kTopLevel,
    kPositionFull,
    kUnfitForPosition,
    kLeaderMustStay,
    kNotOnline,
    kNotInvited,
    kAtWar,
    kAllied,
    kTooManyWars,
    kHasAlly,
    kNoContribution,
    kSkillKnown,
    kBookHeld,
    kNoSuchBook,
    kHasGuild,
    kBadSite,
    kBuiltAlready,
    kBadValue,
    kNoSkillInBook
};
}  // namespace guild_error

/// The guild to which a family's leader belongs, and the leader's position there: `role.State<Membership>()`.
struct Membership {
    Guild* guild = nullptr;
    uint8_t position = Constants::EGMP_BangZhong;
    int32_t contribution = 0, totalContribution = 0;
};

/// The lowest position whose members may send a request. Higher positions have all rights of the lower ones.
enum class Office { Leader, Deputy, Officer, Member };

class Guild {
public:
    /// How a guild that the sandbox plays answers applications and offers of a league. `None` is for the guilds of
    /// players, and for the system's guild, which accepts all suitable applicants automatically.
    enum class Temper { None, Welcoming, Aloof };

    int32_t Id() const { return base.dwID; }
    const config::GuildTmpl& Tmpl() const { return *config::GuildTmpl::Find(base.byLevel); }
    bool IsFull() const { return std::ssize(members) + base.bSystem >= Tmpl().guildPersonnel; }
    bool IsLedBy(const Role& role) const { return base.dwLeaderRoleID == role.Id(); }
    /// Returns null if the guild has no member with this id.
    Role* FindMember(int32_t roleId) const;
    /// Returns an EGDS_ state.
    uint8_t RelationTo(const Guild& other) const;

    void Enrol(Role& role, uint8_t position = Constants::EGMP_BangZhong);
    /// Removes a member and sends `notice` to it and to all other members.
    void SeeOff(Role& member, ConstDataObjectRef notice);
    void Release(Role& role);
    /// Copies the names of the five positions from a message that contains them.
    void NamePositions(const auto& names) {
        base.szPosName0 = names.szPosName0;
        base.szPosName3 = names.szPosName3;
        base.szPosName4 = names.szPosName4;
        base.szPosName5 = names.szPosName5;
        base.szPosName6 = names.szPosName6;
    }
    void SetPosition(Role& member, uint8_t position);
    void AddContribution(Role& member, int32_t change);
    /// Adds an item to the warehouse. Returns false if there is no room.
    bool Store(Item item);
    /// Adds a building to the guild, and places it on `map` as a creature.
    void Build(int32_t typeId, Map& map, Point place);

    // The client seldom requests the guild's lists, so the server sends changes with these functions.
    void Broadcast(ConstDataObjectRef message, const Role* except = nullptr) const;
    void PushDescription(const Role* except = nullptr) const;
    void PushMember(Role& member) const;
    void PushApplicants() const;
    void SendInitialState(Role& member) const;
    void SendMembers(Role& member) const;
    void SendApplicants(Role& member) const;
    void SendStock(Role& member) const;
    void SendBooks(Role& member) const;
    void SendBuilds(Role& member) const;
    guild::tagGuildBase Description() const;

    guild::tagGuildBase base;
    std::string name;
    std::vector<int16_t> tenet, symbol;
    Temper temper = Temper::None;
    std::vector<Role*> members, applicants;
    /// The member who has invited a role, by the id of the invited role.
    std::map<int32_t, Role*> invitations;
    /// The ids of the guilds that have offered this guild a league.
    std::set<int32_t> suitors;

    /// The items of the warehouse, by slot.
    std::map<int16_t, Item> stock;
    /// The log of the warehouse, newest entry first.
    std::deque<guild::SGuildWareSellInfo> log;
    /// The library: the price of each skill, by skill id.
    OrderedMap<int32_t, int32_t> books;
    std::vector<Creature*> builds;
};

class Guilds : public Singleton<Guilds> {
public:
    /// Creates a guild of level 1 without members and without conditions for applicants.
    Guild& Found(std::string name, uint8_t type);
    Guild* Find(int32_t id) const;
    /// Destroys the guild. No pointer to it may be used afterwards.
    void Erase(const Guild& guild) { all.erase(guild.Id()); }
    std::vector<Guild*> All() const;

    void SendList(Role& role) const;
    /// Sends the list of guilds again to all online players who have received it before.
    void PushList() const;

private:
    std::map<int32_t, std::unique_ptr<Guild>> all;
    int32_t lastId = 0;
};

/// Returns the guild of the family to which `role` belongs, or null.
Guild* GuildOf(Role& role);
/// Returns 0 if the family has no guild.
int32_t GuildIdOf(Role& role);
/// Returns whether both roles are in the same guild or in allied guilds.
bool AreGuildFriends(Role& one, Role& other);

/// The sender of a request that requires a position in a guild.
struct Officeholder {
    Officeholder(Session& session, Office needed);
    /// Returns whether the sender has the position. If not, sends the error. For requests whose answer has no error
    /// code.
    bool MayElseRefuse() const;
    /// Sends the error code unless it is 0. Returns whether it was sent.
    bool Refuses(int32_t code) const;

    Session& session;
    Role* role = nullptr;
    Guild* guild = nullptr;
    /// 0, kNotAMember or kNoRight.
    int32_t error = 0;
};

/// Raised when a player has founded a guild.
struct GuildFounded {
    Guild& guild;
};

/// Raised before a guild is destroyed. It still has its members.
struct GuildDissolving {
    Guild& guild;
};

struct ApplicationMade {
    Guild& guild;
    Role& role;
};

struct ApplicationWithdrawn {
    Guild& guild;
    Role& role;
};

struct LeagueAsked {
    Guild& asker;
    Guild& asked;
};

// Functions that both the players' requests and the sandbox's own guilds use

void InviteToGuild(Guild& guild, Role& inviter, Role& invited);
/// Returns false if the role has not applied.
bool RefuseApplicant(Guild& guild, Role& role);
/// AskForLeague and AnswerLeague return 0 or an error code.
int32_t AskForLeague(Guild& asker, Guild& asked);
int32_t AnswerLeague(Guild& asked, Guild& asker, bool agree);

}  // namespace sandbox
