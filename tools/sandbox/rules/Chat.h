#pragma once

#include <cstdint>

#include "gameProtocal/tyrsk/Chat.h"
#include "sandbox/world/Role.h"

namespace sandbox {

/// A line of the role's links to this serial: add the item's record, if the role has it.
struct LinkingItem {
    Role& role;
    int64_t serial;
    NET_SIS_chat_item& linked;
};

}  // namespace sandbox
