#pragma once

#include "sandbox/world/Role.h"

namespace sandbox {

/// To another place on its map. The client moves only the role that it steers, and by an order.
void Shift(Role& role, Point point);
/// Sends a family to a point of a map, by way of the other server when that one hosts it. On the present map only the
/// steered member goes there.
void Travel(Role& leader, Map& map, Point point);
/// False when there is no such map.
bool TravelToPost(Role& leader, int32_t post);

/// Gives the leader to this connection, which takes it from any other, and orders the client to its map.
void TakeOver(Role& leader, Session& session);

/// A family is about to be ordered to a map: an area may put an instance of that map in its place.
struct ChoosingMap {
    Role& leader;
    Map*& map;
};

}  // namespace sandbox
