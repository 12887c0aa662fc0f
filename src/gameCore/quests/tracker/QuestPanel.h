#pragma once

#include <cstdint>

#include "engine/scene/Component.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/TeamRegion.h"
#include "gameCore/quests/tracker/PanelFold.h"

namespace tyrsk {

class QuestPanelListView;

/// The HUD's list of quests. The player can fold it.
class QuestPanel : public Component, public QuestRegion::QuestListener, public TeamRegion::TeamListener {
public:
    static constexpr char SaveKey[] = "kQuestPanel-ST";

    void RefreshUI();
    /// Shows only this quest, until the next quest event. 0 shows the usual list.
    void ShowSceneQuest(int32_t instanceQuest);

    void Fold();
    void Expand();
    void Turn() { IsPanelFolded(GetNode()) ? Expand() : Fold(); }
    /// Applies the stored fold state without animation.
    void ResetState();

    void OnQuestDataInited() override { RefreshUI(); }
    void OnQuestCompleted(int16_t) override { RefreshUI(); }
    void OnQuestProgressChanged(int16_t) override { RefreshUI(); }
    void OnQuestAccept(int16_t) override { RefreshUI(); }
    void OnQuestDeleted(int16_t) override { RefreshUI(); }
    void OnQuestPlayerRoleLevelChanged() override { RefreshUI(); }
    void OnTeamMemberChanged() override;

private:
    DECLARED(QuestPanel);

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override { RefreshUI(); }

    Ref<QuestPanelListView> questList;
};

}  // namespace tyrsk
