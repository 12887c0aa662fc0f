#include "gameConfigs/QuestRewards.h"

#include "gameConfigs/tables/QuestTmpl.h"

namespace tyrsk {

std::vector<QuestItemReward> QuestItemRewards(const config::QuestTmpl& quest, int32_t profession, int32_t sex) {
    constexpr int32_t kAnySex = 7;
    std::vector<QuestItemReward> rewards;
    const auto offer = [&](int32_t itemId, int32_t count, int32_t forProfession, int32_t forSex) {
        const bool suits = (forProfession <= 0 || forProfession == profession) && (forSex == kAnySex || forSex == sex);
        if (suits && itemId != 0 && count != 0) rewards.push_back({itemId, count});
    };
    offer(quest.rewardItem1, quest.rewardItemNum1, quest.rewardProfessional1, quest.rewardSex1);
    offer(quest.rewardItem2, quest.rewardItemNum2, quest.rewardProfessional2, quest.rewardSex2);
    offer(quest.rewardItem3, quest.rewardItemNum3, quest.rewardProfessional3, quest.rewardSex3);
    offer(quest.rewardItem4, quest.rewardItemNum4, quest.rewardProfessional4, quest.rewardSex4);
    return rewards;
}

}  // namespace tyrsk
