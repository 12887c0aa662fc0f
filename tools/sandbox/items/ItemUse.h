#pragma once

#include "gameConfigs/tables/ItemTmpl.h"
#include "sandbox/world/Role.h"

namespace sandbox {

/// Raised before an item is used up. `point` is the origin unless the request names a place on the leader's map.
/// Handlers carry out the effect of their items, or set `error` to a code of "E_UseItem" to refuse the use.
struct UsingItemAt {
    Role& leader;
    const config::ItemTmpl& tmpl;
    Point point;
    int32_t& error;
};

}  // namespace sandbox
