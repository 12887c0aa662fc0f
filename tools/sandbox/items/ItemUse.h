#pragma once

#include "gameConfigs/tables/ItemTmpl.h"
#include "sandbox/world/Role.h"

namespace sandbox {

/// Raised before an item is used up. `point` is the place on the leader's map that the request names, or the origin if
/// it names none. Handlers carry out the effect of their items, or set `error` to a code of "E_UseItem" to refuse the
/// use.
struct UsingItemAt {
    Role& leader;
    const config::ItemTmpl& tmpl;
    Point point;
    int32_t& error;
};

}  // namespace sandbox
