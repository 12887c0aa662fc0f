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

/// The codes of "E_Guild".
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

/// A leading role's place in its guild: `role.State<Membership>()`.
struct Membership {
    Guild* guild = nullptr;
    uint8_t position = Constants::EGMP_BangZhong;
    int32_t contribution = 0, totalContribution = 0;
};

/// The least that a request needs of its sender. Each has the rights of those after it.
enum class Office { Leader, Deputy, Officer, Member };

class Guild {
public:
    /// How a guild that nobody plays answers. A system guild needs none: it accepts applicants automatically.
    enum class Temper { None, Welcoming, Aloof };

    int32_t Id() const { return base.dwID; }
    const config::GuildTmpl& Tmpl() const { return *config::GuildTmpl::Find(base.byLevel); }
    bool IsFull() const { return std::ssize(members) + base.bSystem >= Tmpl().guildPersonnel; }
    bool IsLedBy(const Role& role) const { return base.dwLeaderRoleID == role.Id(); }
    /// Null for a stranger's id.
    Role* FindMember(int32_t roleId) const;
    /// As an EGDS_ state.
    uint8_t RelationTo(const Guild& other) const;

    void Enrol(Role& role, uint8_t position = Constants::EGMP_BangZhong);
    /// Tells the members, that one included, and releases it.
    void SeeOff(Role& member, ConstDataObjectRef notice);
    void Release(Role& role);
    /// From any message that has the names of the five positions.
    void NamePositions(const auto& names) {
        base.szPosName0 = names.szPosName0;
        base.szPosName3 = names.szPosName3;
        base.szPosName4 = names.szPosName4;
        base.szPosName5 = names.szPosName5;
        base.szPosName6 = names.szPosName6;
    }
    void SetPosition(Role& member, uint8_t position);
    void AddContribution(Role& member, int32_t change);
    /// False when the warehouse has no room for it.
    bool Store(Item item);
    /// On a map, where it also stands as a creature.
    void Build(int32_t typeId, Map& map, Point place);

    // A client asks for its lists only now and then, so every change is pushed.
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
    /// By the invited role's id, who invited it.
    std::map<int32_t, Role*> invitations;
    /// The ids of the guilds that have asked this one for a league.
    std::set<int32_t> suitors;

    /// By slot.
    std::map<int16_t, Item> stock;
    /// Newest first.
    std::deque<guild::SGuildWareSellInfo> log;
    /// The price of each skill.
    OrderedMap<int32_t, int32_t> books;
    std::vector<Creature*> builds;
};

class Guilds : public Singleton<Guilds> {
public:
    /// Of level 1, with no members and no conditions.
    Guild& Found(std::string name, uint8_t type);
    Guild* Find(int32_t id) const;
    /// Every pointer to it ends here.
    void Erase(const Guild& guild) { all.erase(guild.Id()); }
    std::vector<Guild*> All() const;

    void SendList(Role& role) const;
    /// To those who have asked for it before.
    void PushList() const;

private:
    std::map<int32_t, std::unique_ptr<Guild>> all;
    int32_t lastId = 0;
};

/// Of any member of a family. Null for none.
Guild* GuildOf(Role& role);
/// 0 for none.
int32_t GuildIdOf(Role& role);
/// In one guild, or in allied ones.
bool AreGuildFriends(Role& one, Role& other);

/// Who has sent a request that needs an office.
struct Officeholder {
    Officeholder(Session& session, Office needed);
    /// True if the sender has the office. If not, tells it so, for a request whose answer has no error code.
    bool MayElseRefuse() const;
    /// Sends such a refusal for any code but 0, and says whether it did.
    bool Refuses(int32_t code) const;

    Session& session;
    Role* role = nullptr;
    Guild* guild = nullptr;
    /// 0, kNotAMember or kNoRight.
    int32_t error = 0;
};

/// A player has founded it.
struct GuildFounded {
    Guild& guild;
};

/// It still has its members.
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

// What a player's requests and the guilds that nobody plays both do

void InviteToGuild(Guild& guild, Role& inviter, Role& invited);
/// False when the role has not applied.
bool RefuseApplicant(Guild& guild, Role& role);
/// These two give 0, or the reason why not.
int32_t AskForLeague(Guild& asker, Guild& asked);
int32_t AnswerLeague(Guild& asked, Guild& asker, bool agree);

}  // namespace sandbox
