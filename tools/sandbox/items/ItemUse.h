#pragma once

#include "gameConfigs/tables/ItemTmpl.h"
#include "sandbox/world/Role.h"

namespace sandbox {

/// An item is about to be used up; `point` is the origin unless the request names a place on the leader's map. An area
/// that knows the item puts something there, or keeps the item from being used with an "E_UseItem" code.
struct UsingItemAt {
    Role& leader;
    const config::ItemTmpl& tmpl;
    Point point;
    int32_t& error;
};

}  // namespace sandbox
