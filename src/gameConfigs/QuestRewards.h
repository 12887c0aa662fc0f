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

/// The quest's item rewards for a role of that profession and sex, in the table's order.
std::vector<QuestItemReward> QuestItemRewards(const config::QuestTmpl& quest, int32_t profession, int32_t sex);

}  // namespace tyrsk
