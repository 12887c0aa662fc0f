#pragma once

#include <cstdint>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/entity/LogicState.h"

namespace tyrsk {

class CEntity;
class CPlayerEntity;

/// Walks the player to an NPC. If the NPC is on another map, only requests the journey there.
class AutoFindNpc : public LogicState {
public:
    explicit AutoFindNpc(CPlayerEntity* host) : host(host) {}
    /// Returns false and changes nothing when the NPC is not on this map and the posthouse does not lead to another
    /// map.
    bool InitFindPath(int32_t npcTmplId, int32_t posthouseId, bool talk);

    void OnEnter() override {}
    LogicStateUpdateFlag OnUpdate(bool isLockState) override;
    void OnExit() override {}

private:
    CPlayerEntity* const host;
    Vec3 destination{};
    bool isPausing = false;
    bool openTalk = false;
    Ref<CEntity> targetNpc;
};

}  // namespace tyrsk
