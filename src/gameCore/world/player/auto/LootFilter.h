#pragma once

#include <cstdint>

namespace tyrsk {

class CPlayerEntity;

/// Whether the pick-up filter excludes the item. An automatic quest ignores the filter for the items that it needs.
bool IsFilteredOut(const CPlayerEntity& player, int32_t itemTmplId);

}  // namespace tyrsk
