#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "gameConfigs/tables/NpcFunction.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/ui/GameView.h"

namespace config {
struct MonsterTmpl;
}

namespace engine {
class Label;
}

namespace tyrsk {

class CustomListView;

/// Shows an NPC's text, with a menu of the NPC's quests and functions. Opens with the pair of the unit id and the
/// template id.
class NpcDialogView : public GameView, public QuestRegion::QuestListener {
public:
    /// Opens the NPC's own view if it has one, otherwise this dialogue. `uid` is 0 when no unit was clicked.
    static void TalkTo(int32_t uid, const config::MonsterTmpl& npc);

    bool OnBeforeOpen(const Any& param) override;
    void ResetData(int32_t unitId, int32_t npcTmplId);
    /// Shows a sub-page with these functions. Without functions, it lists no quests either.
    void Show(std::string text, std::span<const int32_t> ids);
    void ShowDialogTextAndClearFunctionList(std::string text) { Show(std::move(text), {}); }
    void ReturnNpcFirstPage();

    void OnQuestDataInited() override { ReturnNpcFirstPage(); }
    void OnQuestCompleted(int16_t questId) override;
    void OnQuestProgressChanged(int16_t questId) override;
    void OnQuestAccept(int16_t questId) override;
    void OnQuestDeleted(int16_t questId) override;
    /// Returns to the first page if the player's new level changes the list of the NPC's quests.
    void OnQuestPlayerRoleLevelChanged() override;

private:
    DECLARED(NpcDialogView);

    void OnCreate() override;
    void Init(int32_t npcTmplId);
    std::vector<int32_t> FindNpcQuests() const;
    void SetFunctionList(std::span<const int32_t> ids);
    void RefreshUI();
    bool Gives(int32_t questId) const;
    bool TakesBack(int32_t questId) const;

    Ref<Label> title;
    Ref<Label> dialogText;
    Ref<Node> mFunctionsArea;
    Ref<CustomListView> mFunctions;

    int32_t uid = 0;
    int32_t npcId = 0;
    std::string titleContent;
    std::string dialogContent;
    std::vector<int32_t> npcQuests;
    std::vector<config::NpcFunction> funcs;
};

}  // namespace tyrsk
