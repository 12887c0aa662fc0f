// How a family enters a map, travels to another one, and leaves.

#include "sandbox/world/Travel.h"

#include "gameProtocal/tyrsk/CrossServer.h"
#include "gameProtocal/tyrsk/Scene.h"
#include "gameProtocal/tyrsk/map/Map.h"
#include "sandbox/Sandbox.h"
#include "sandbox/world/Dates.h"
#include "sandbox/world/World.h"

namespace sandbox {
namespace {

constexpr float kDiscipleDistance = 1.2f;
/// The step that a leader makes to leave room for other players. On a home map it is a step sideways, so that the chaos
/// pearl (a building) stays visible.
constexpr Point kAside{0, -1.5f}, kAsideAtHome{1.5f, 0};
constexpr int32_t kNoWay = 1;

void LeaveMap(Role& leader) {
    if (leader.map) leader.map->Remove(leader);
    for (Role* disciple : leader.disciples) {
        if (disciple->map) disciple->map->Remove(*disciple);
    }
}

void SendOrder(Role& leader, bool sameMap) {
    const Role& role = *leader.controlled;
    leader.Send(NET_SIS_goto_new_map{.dwMapID = leader.mapId,
                                     .pos0 = role.position.x,
                                     .pos2 = role.position.y,
                                     .faceTo0 = role.facing.x,
                                     .faceTo1 = role.facing.y,
                                     .bSameMap = sameMap,
                                     .byCrossType = leader.session->kind == ServerKind::Cross,
                                     .byHomeModel = leader.orderedMap ? leader.orderedMap->homeModel : uint8_t{0}});
}

Map* InstanceFor(Role& leader, Map* map) {
    if (map) Raise(ChoosingMap{leader, map});
    return map;
}

void OrderToMap(Role& leader, const Map& destination) {
    const ServerKind host = destination.IsCross() ? ServerKind::Cross : ServerKind::Game;
    if (!leader.session) return;
    if (leader.session->kind == host) return SendOrder(leader, false);
    leader.Send(NET_S2C_connect_server{.dwPort = Sandbox::Current().Port(host), .szIP = "127.0.0.1"});
}

void PlaceAtStart(Role& leader) {
    leader.mapId = World::kStartMap;
    leader.orderedMap = World::Instance().FindMap(leader.mapId);
    if (leader.orderedMap) leader.position = leader.orderedMap->birth;
}

/// Moves the leader aside until it covers no other player, or until an obstacle stops it. This is necessary because
/// many players arrive at the same point. Players who are still loading this map count, too.
void StepAsideOfPlayers(Role& leader) {
    const Map* map = leader.orderedMap;
    const auto isInTheWay = [&](const Role* other) {
        return other != &leader && other->orderedMap == map && leader.DistanceTo(*other) < kDiscipleDistance;
    };
    while (map && std::ranges::any_of(World::Instance().Online(), isInTheWay)) {
        const Point aside = leader.position + (map->homeModel != 0 ? kAsideAtHome : kAside);
        const Point before = std::exchange(leader.position, map->Reach(leader.position, aside));
        if (leader.position == before) break;
    }
}

map::NET_S2C_sync_map_trigger TriggersOf(const Map& place) {
    map::NET_S2C_sync_map_trigger message;
    for (const auto& [id, centre, size, post] : place.triggers) {
        message.sInfo.push_back({.dw_att_id = id,
                                 .boxPos = {centre.x, 0, centre.y},
                                 .boxSize = {size.x, 1, size.y},
                                 .dw_map_id = post / kPostsOnMap,
                                 .dw_way_point_id = post});
    }
    return message;
}

}  // namespace

void Shift(Role& role, Point point) {
    role.StandAt(point);
    if (role.leader.session && role.leader.controlled == &role) SendOrder(role.leader, true);
}

void Travel(Role& leader, Map& destination, Point point) {
    Map& map = *InstanceFor(leader, &destination);
    if (leader.map == &map) return Shift(*leader.controlled, point);
    LeaveMap(leader);
    leader.mapId = map.Id();
    leader.orderedMap = &map;
    leader.position = point;
    StepAsideOfPlayers(leader);
    OrderToMap(leader, map);
}

bool TravelToPost(Role& leader, int32_t post) {
    Map* map = World::Instance().FindMap(post / kPostsOnMap);
    if (map) Travel(leader, *map, map->Post(post));
    return map != nullptr;
}

void TakeOver(Role& leader, Session& session) {
    LeaveMap(leader);
    if (Session* previous = leader.Owner(); previous && previous != &session) {
        previous->State<Ref<Role>>().Reset();
        previous->Cut();
    }
    leader.session = &session;
    leader.lastLogout = 0;
    session.State<Ref<Role>>() = &leader;

    // A role that left the game on the cross server returns to the start map.
    const Map* last = leader.orderedMap = InstanceFor(leader, World::Instance().FindMap(leader.mapId));
    if (!last || last->IsCross() != (session.kind == ServerKind::Cross)) PlaceAtStart(leader);
    StepAsideOfPlayers(leader);
    SendOrder(leader, false);
}

ANSWER(NET_C2S_load_complete) {
    Role* leader = RoleOf(session);
    Map* map = leader ? leader->orderedMap : nullptr;
    if (!map) return;

    // The family may already be on this map. The client's new scene is empty, so it needs all units again.
    LeaveMap(*leader);
    for (const Unit* unit : map->Units()) unit->AnnounceTo(session);
    map->Add(*leader);
    for (Role* disciple : leader->disciples) {
        if (!disciple->GoesAlong()) continue;
        disciple->position = disciple->PlaceBesideLeader();
        map->Add(*disciple);
    }
    session.Send(TriggersOf(*map));
    Raise(MapEntered{*leader, *map});
}

// Sends nothing, because the client has already received the NPCs in reply to NET_C2S_load_complete.
ANSWER(NET_SIC_get_all_map_npc) {}

ON(SessionClosed) {
    Role* leader = RoleOf(event.session);
    if (!leader) return;
    leader->lastLogout = PackedDate();
    LeaveMap(*leader);
}

ANSWER(map::NET_SIC_role_map_trigger) {
    Role* leader = RoleOf(session);
    if (!leader || !leader->map || leader->mapId != request.dwMapID) return;
    const auto& triggers = leader->map->triggers;
    const auto trigger = std::ranges::find(triggers, request.dwTriggerID, &Map::Trigger::id);
    if (trigger == triggers.end() || !TravelToPost(*leader, trigger->post)) {
        session.Send(map::NET_SIS_role_map_trigger{kNoWay});
    }
}

ANSWER(NET_SIC_posthouse) {
    Role* leader = RoleOf(session);
    const bool gone = leader && !leader->IsDead() && TravelToPost(*leader, request.dwPosID);
    session.Send(NET_SIS_posthouse{gone ? 0 : kNoWay});
}

// A player sends NET_C2S_can_connect to enter a map of the cross server. `nJoinType` is the id of this map. A player
// who is on the cross server sends the same message to leave it.

ANSWER(NET_C2S_can_connect) {
    session.Send(NET_S2C_can_connect_ret{.bCross = session.kind != ServerKind::Cross, .nJoinType = request.nJoinType});
}

ANSWER(NET_C2S_join_cross_request) {
    Role* leader = RoleOf(session);
    Map* map = World::Instance().FindMap(request.nJoinType);
    if (leader && map && map->IsCross()) Travel(*leader, *map, map->birth);
}

ANSWER(NET_C2S_quit_cross_request) {
    Role* leader = RoleOf(session);
    if (leader && session.kind == ServerKind::Cross) TravelToPost(*leader, World::kStartMap * kPostsOnMap);
}

ANSWER(map::NET_C2G_REQUEST_LEAVE_INSTANCE) {
    if (Role* leader = RoleOf(session)) TravelToPost(*leader, World::kStartMap * kPostsOnMap);
}

}  // namespace sandbox
