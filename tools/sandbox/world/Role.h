#pragma once

#include <span>

#include "gameProtocal/tyrsk/Avatar.h"
#include "sandbox/world/Unit.h"

namespace tyrsk::pet {
struct tagPetInfo;
}

namespace sandbox {

/// A player's leading role, a disciple of one, or a villager whom nobody plays.
class Role : public Unit {
public:
    /// With a `leader`, a disciple of that role.
    Role(int32_t id, std::string name, Role* leader);

    Role* AsRole() override { return this; }
    Session* Owner() const override { return leader.session.Get(); }
    void AnnounceTo(Session& session) const override;

    bool IsLeader() const { return &leader == this; }
    /// Of a leader. Whoever tells of it asks here.
    bool IsOnline() const { return lastLogout == 0; }
    /// Of one whom nobody plays; 0 for who is online.
    void SetHoursAway(int32_t hours);
    /// Of a disciple: whether it is to be on its leader's map.
    bool GoesAlong() const;
    /// Of a disciple: its own place at its leader's side, where neither hides the other, nor whomever the leader talks
    /// to. It keeps it for as long as it can.
    Point PlaceBesideLeader();
    /// Of a leader: the role of its family with that id, where 0 means itself. Null for a stranger's id.
    Role* Member(int32_t id);

    /// Works the attributes out anew from the level and from what the areas add in ON(SummingAttributes).
    void RefreshAttributes();
    void Heal();
    /// Cultivation stops at the peak of a realm.
    void GainExp(int64_t amount);
    void SetLevel(int32_t level);
    void SetRoleState(int64_t bits, bool on);
    /// Shows an item, or with 0 none, in one of the figure's part slots.
    void Show(uint8_t slot, int32_t itemId);

    std::string name;
    /// Itself, unless it is a disciple.
    Role& leader;
    int32_t profession = 1;
    tagAvatarEquip look;
    int32_t pkMode = 0;
    /// `ERS_` bits.
    int64_t roleState = 0;

    // Of a leader only
    Ref<Session> session;
    /// A packed date; 0 while it is online.
    int32_t lastLogout = 0;
    std::vector<Role*> disciples;
    /// The member whom the player steers, and who therefore acts wherever a request names nobody. It stands on a map.
    Role* controlled = this;
    /// The map of its last order. It is on that map (`map`) only from the end of the client's load until it leaves.
    int32_t mapId = 0;
    Map* orderedMap = nullptr;
    int32_t merit = 100;
    /// RoleTitle ids; 0 or less for an empty slot.
    std::array<int32_t, 3> wornTitles{};
    /// 0 for none; see social/Team.h.
    int32_t teamId = 0;
    int64_t phone = 0;
};

/// The leading role that has been chosen on this connection; null until then.
Role* RoleOf(Session& session);
/// As RoleOf, but the member of its family with that id.
Role* RoleOf(Session& session, int32_t memberId);

/// A leader or a disciple has come to be: give it what it starts with. It has no connection yet.
struct RoleCreated {
    Role& role;
};

/// The client asks for a region of its initial state, named by an `ERIT_` constant.
struct InitStateAsked {
    Role& role;
    int32_t region;
};

/// A disciple's record is about to be sent: add its skills and equipment.
struct DescribingDisciple {
    Role& disciple;
    pet::tagPetInfo& info;
};

/// Add what equipment or buffs contribute to a role's attributes.
struct SummingAttributes {
    Role& role;
    std::span<int32_t> values;

    void Add(Att type, int32_t amount) const { values[static_cast<size_t>(type)] += amount; }
};

struct LevelChanged {
    Role& role;
};

}  // namespace sandbox
