#pragma once

#include <cstdint>

#include "engine/scene/Component.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"
#include "gameCore/world/entity/LogicState.h"

namespace tyrsk {

class CEntity;
class CPlayerEntity;

/// Walks the player to where an NPC stands. For one on another map it only asks for the journey there.
class AutoFindNpc : public LogicState {
public:
    explicit AutoFindNpc(CPlayerEntity* host) : host(host) {}
    /// False, with nothing changed, when the NPC is not here and the posthouse leads to no other map.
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
