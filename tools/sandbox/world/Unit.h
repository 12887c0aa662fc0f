#pragma once

#include <optional>

#include "engine/scene/Math.h"
#include "gameCore/data/ActorAttrType.h"
#include "gameProtocal/tyrsk/RoleRecords.h"
#include "sandbox/Session.h"

namespace sandbox {

class Map;
class Role;

/// A point or a direction on the ground: the world's x and z.
using Point = engine::Vec2;
using Att = ActorAttrType;

/// Speeds and scales travel as whole numbers, multiplied by this.
constexpr int32_t kWireScale = 10000;

/// Whatever stands on a map. Every change made through these functions reaches the clients that should hear of it.
class Unit : public Tracked, public States {
public:
    explicit Unit(int32_t id);

    int32_t Id() const { return record.dwId; }
    virtual Role* AsRole() { return nullptr; }
    /// The connection of the player who owns the unit, while there is one.
    virtual Session* Owner() const { return nullptr; }
    /// Sends the message that makes a client create the unit.
    virtual void AnnounceTo(Session& session) const = 0;

    /// To the owner, if there is one.
    void Send(ConstDataObjectRef message) const;
    /// To everyone who sees the map, and to the owner in any case.
    void Broadcast(ConstDataObjectRef message) const;

    int32_t Get(Att type) const { return record.nAtt[static_cast<size_t>(type)]; }
    void Set(Att type, int32_t value);
    /// Whether any of these `ES_` bits is set.
    bool Is(int32_t states) const { return record.dwState & states; }
    void SetState(int32_t states, bool on);
    bool IsDead() const;
    bool CanMove() const;

    /// In a straight line, at the unit's speed.
    void WalkTo(Point point);
    void StandAt(Point point);
    /// Stands where it is, if it was walking.
    void Stop();
    bool IsWalking() const { return destination.has_value(); }
    void Advance(float seconds);
    float DistanceTo(const Unit& other) const { return glm::distance(position, other.position); }

    /// A creature uses only the id, the level, the attributes, the state and the buffs.
    BaseRoleSync record;
    Map* map = nullptr;
    Point position{};
    Point facing{1, 0};
    std::optional<Point> destination;

protected:
    /// The attributes that others may know, by their `ERRA_` index.
    std::vector<int32_t> RemoteAttributes() const;

private:
    float Speed() const;
};

}  // namespace sandbox
