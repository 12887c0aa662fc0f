#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Declare.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// A fixed look, written in a layout: `<Entry of="createShowAvatars" prof="1" sex="1" replacements="10000, 0, 301"/>`.
struct RoleCreateAvatar {
    int32_t prof = 0;
    uint8_t sex = 0;
    /// Part ids by slot of GameAvatar.
    std::vector<int32_t> replacements;
};

STRUCT(RoleCreateAvatar) {
    FIELD(prof, sex, replacements);
}

}  // namespace tyrsk
