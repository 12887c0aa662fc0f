#pragma once

#include <cstdint>

#include "gameCore/world/player/auto/AutoWork.h"
#include "gameCore/world/player/auto/CarriedState.h"

namespace config {
struct QuestTmpl;
}

namespace tyrsk {

class CPlayerEntity;

/// Carries one quest forward: to its giver, to its monsters and their loot, to the NPC who takes it back. It pauses
/// whenever it has handed over to a dialog or a journey, until it is started again.
class AutoQuest : public CarriedState {
public:
    explicit AutoQuest(CPlayerEntity* host);
    /// `quest_tmpl` is not null.
    void InitQuest(const config::QuestTmpl* quest_tmpl);

    LogicStateUpdateFlag OnUpdate(bool isLockState) override;

    const config::QuestTmpl* questTmpl = nullptr;
    /// A kQuestState_ code.
    uint8_t questState = 0;
    bool isPausing = false;
    /// The real time of the first quest on this map.
    const float firstStart = Time::Real();
    /// The player has been told that the NPC is not on this map.
    bool hasToldOfAbsence = false;
    /// Given up until the quest is started again, or a minute has passed.
    IgnoreList<int32_t> unreachableCells;
};

}  // namespace tyrsk
