#pragma once

#include <cstdint>
#include <vector>

namespace config {
struct QuestTmpl;
}

namespace tyrsk {

struct QuestItemReward {
    int32_t itemId = 0;
    int32_t count = 0;
};

/// Returns the items that a role of this profession and sex gets for the quest, in the order of the table.
std::vector<QuestItemReward> QuestItemRewards(const config::QuestTmpl& quest, int32_t profession, int32_t sex);

}  // namespace tyrsk
