// A sort has three steps: the server stacks the items, the client requests an order, and the server confirms it.

#include "gameCore/items/Sorting.h"

#include <unordered_map>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Time.h"
#include "gameBase/net/NetManager.h"
#include "gameCore/data/GameEvents.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/ItemRegion.h"
#include "gameProtocal/tyrsk/ItemContainers.h"

namespace tyrsk {
namespace {

/// For each container, the time until which the client waits for the server's answer to the last sort. Without this
/// wait, two sorts in a row would make the client request the same order twice, and the second order would apply to
/// slots that are already sorted.
struct PendingSorts : Singleton<PendingSorts> {
    std::unordered_map<int32_t, double> ends;
};

}  // namespace

// The answer to a sort does not arrive on another connection.
ON(NewEntry) {
    PendingSorts::Instance().ends.clear();
}

ON(LeavingServer) {
    PendingSorts::Instance().ends.clear();
}

void SortContainer(int32_t containerType) {
    constexpr double kPatience = 5;
    double& end = PendingSorts::Instance().ends[containerType];
    if (Time::RealPrecise() < end) return;
    end = Time::RealPrecise() + kPatience;
    NetManager::Send(NET_SIC_stack_item{.eConType = containerType});
}

namespace routes {

ROUTE(NET_SIS_stack_item) {
    PendingSorts::Instance().ends.erase(msg.eConType);
    NetManager::Send(NET_SIC_item_reorder{.eConType = msg.eConType,
                                          .n16Index = Cache<ItemRegion>().GetSortedItemsContainer(msg.eConType)});
}

ROUTE_PASSING_ON(NET_SIS_item_reorder) {
    if (!Refused("E_UseItem", msg.dw_error_code))
        Cache<ItemRegion>().ReorderItemsContainer(msg.eConType, msg.n16OldIndex);
}

}  // namespace routes
}  // namespace tyrsk
