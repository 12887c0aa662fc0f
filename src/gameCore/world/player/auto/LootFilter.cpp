#include "gameCore/world/player/auto/LootFilter.h"

#include "gameConfigs/tables/ItemTmpl.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/data/settings/GamePickItemFilterSetting.h"
#include "gameCore/world/player/CPlayerEntity.h"
#include "gameCore/world/player/auto/AutoQuest.h"

namespace tyrsk {
namespace {

/// Whether the quest needs the item. Apart from `needItem`, the quest table names the items only in the text about the
/// progress.
bool Needs(const config::QuestTmpl& quest, int32_t itemTmplId) {
    if (itemTmplId == quest.needItem) return true;
    const auto* item = config::ItemTmpl::Find(itemTmplId);
    return item && !item->name.empty() && quest.questDuringDes.find(item->name) != std::string::npos;
}

}  // namespace

bool IsFilteredOut(const CPlayerEntity& player, int32_t itemTmplId) {
    if (GamePickItemFilterSetting::Instance().GetItemFilterValue(itemTmplId) == 0) return false;
    const auto* automation = dynamic_cast<const AutoQuest*>(player.CurrentLogicState());
    return !automation || !Needs(*automation->questTmpl, itemTmplId);
}

}  // namespace tyrsk
