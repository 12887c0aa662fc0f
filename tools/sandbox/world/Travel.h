#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// Moves the role to another point of its map. If the role is the controlled unit, also sends NET_SIS_goto_new_map,
/// because its client may ignore NET_SIS_synchronize_stand.
void Shift(Role& role, Point point);
/// Sends a family to a point of a map. If the map belongs to another server, the client first connects to that server.
/// If the family is already on that map, only the controlled unit moves.
void Travel(Role& leader, Map& map, Point point);
/// Returns false if the map of the posthouse does not exist.
bool TravelToPost(Role& leader, int32_t post);

/// Connects the leader to this session, cuts the leader's previous connection, and sends the client to the leader's
/// map.
void TakeOver(Role& leader, Session& session);

/// Raised before a family is sent to a map. A handler may replace the map with an instance of it.
struct ChoosingMap {
    Role& leader;
    Map*& map;
};

}  // namespace sandbox
