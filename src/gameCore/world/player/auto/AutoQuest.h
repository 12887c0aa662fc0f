#pragma once

#include <cstdint>

#include "gameCore/world/player/auto/AutoWork.h"
#include "gameCore/world/player/auto/CarriedState.h"

namespace config {
struct QuestTmpl;
}

namespace tyrsk {

class CPlayerEntity;

/// Works on one quest: walks to the NPC that gives it, fights the monsters, collects the loot, and walks to the NPC
/// that completes it. After it has opened a dialog or requested a journey, it pauses until it is started again.
class AutoQuest : public CarriedState {
public:
    explicit AutoQuest(CPlayerEntity* host);
    /// `quest_tmpl` is not null.
    void InitQuest(const config::QuestTmpl* quest_tmpl);

    LogicStateUpdateFlag OnUpdate(bool isLockState) override;

    const config::QuestTmpl* questTmpl = nullptr;
    /// One of the kQuestState_ values.
    uint8_t questState = 0;
    bool isPausing = false;
    /// When this unit's first automatic quest was started (`Time::Real`).
    const float firstStart = Time::Real();
    /// Whether the player has seen the tip that the NPC is not on this map.
    bool hasToldOfAbsence = false;
    /// Cells that the player could not reach. They are ignored for a while, or until the quest is started again.
    IgnoreList<int32_t> unreachableCells;
};

}  // namespace tyrsk
