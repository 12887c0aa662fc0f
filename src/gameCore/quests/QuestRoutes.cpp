/*
 * Passes quest messages from the server to QuestRegion, and reward quest messages to
 * RewardQuestRegion. Accepting or completing a quest also plays an effect at the player when the
 * error code is 0, and a completion is reported through HotFix as well. The region takes the
 * message first, so whatever follows finds it already updated.
 */
#include "gameBase/HotFix.h"
#include "gameCore/data/Route.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/RewardQuestRegion.h"
#include "gameCore/world/entity/effects/GameEffectManager.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/quest/Quest.h"
#include "gameProtocal/tyrsk/quest/RewardQuest.h"

namespace tyrsk::routes {
namespace {

constexpr const char* kAcceptedEffect = "8894_0";
constexpr const char* kCompletedEffect = "8895_0";
constexpr float kEffectSeconds = 1.5f;

// Does nothing when there is no current player, so quest messages may arrive at a time when no
// player exists.
void PlayAtPlayer(const char* effect) {
    if (const CPlayerEntity* player = GameScene::CurrentPlayer()) {
        GameEffectManager::Instance().PlayLocation(effect, player->Position(), player->Rotation(), kEffectSeconds);
    }
}

}  // namespace

ROUTE_PASSING_ON(quest::NET_SIS_get_role_init_state_complete_quest) {
    Cache<QuestRegion>().InitPlayerQuestCompleteList(msg);
}
ROUTE_PASSING_ON(quest::NET_SIS_get_role_init_state_incomplete_quest) {
    Cache<QuestRegion>().InitPlayerQuestList(msg);
}
ROUTE_PASSING_ON(quest::NET_SIS_delete_quest) {
    Cache<QuestRegion>().UpdateQuestData(msg);
}
ROUTE_PASSING_ON(quest::NET_SIS_quest_update_kill_creature) {
    Cache<QuestRegion>().UpdateQuestData(msg);
}

ROUTE(quest::NET_SIS_accept_quest) {
    Cache<QuestRegion>().UpdateQuestData(msg);
    // Only the effect depends on the error code. The region gets the message either way.
    if (msg.dw_error_code == 0) PlayAtPlayer(kAcceptedEffect);
}

ROUTE_PASSING_ON(quest::NET_SIS_complete_quest) {
    Cache<QuestRegion>().UpdateQuestData(msg);
    if (msg.dw_error_code == 0) PlayAtPlayer(kCompletedEffect);
    // Runs for every error code, and passes on only the quest id.
    HotFix::Call("OnQuestCompleted", msg.u16QuestID);
}

// Reward quests

ROUTE_PASSING_ON(quest::NET_SIS_Update_Reward_Quest_List) {
    Cache<RewardQuestRegion>().UpdateRewardQuestList(msg);
}
ROUTE_PASSING_ON(quest::NET_SIS_Accept_Reward_Quest) {
    Cache<RewardQuestRegion>().AcceptRewardQuest(msg);
}
ROUTE_PASSING_ON(quest::NET_SIS_Complete_Reward_Quest) {
    Cache<RewardQuestRegion>().CompleteRewardQuest(msg);
}
ROUTE_PASSING_ON(quest::NET_SIS_Abandon_Reward_Quest) {
    Cache<RewardQuestRegion>().AbandonRewardQuest(msg);
}

}  // namespace tyrsk::routes
