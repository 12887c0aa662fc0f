#include "gameCore/world/player/auto/AutoFindNpc.h"

#include "gameCore/world/player/auto/AutoWork.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {
namespace {

constexpr float kTalkingRange = 3;

}  // namespace

bool AutoFindNpc::InitFindPath(int32_t npcTmplId, int32_t posthouseId, bool talk) {
    CEntity* const npc = host->Scene->FindNpcByNpcTmplId(npcTmplId);
    if (!npc && (posthouseId == 0 || host->Scene->ContainsPosthouse(posthouseId))) return false;

    openTalk = talk;
    targetNpc = npc;
    isPausing = !npc;
    if (npc) {
        destination = npc->Position();
    } else {
        host->StopWalking();
        host->TryRequestPosthouseTeleport(0, posthouseId);
    }
    return true;
}

LogicStateUpdateFlag AutoFindNpc::OnUpdate(bool isLockState) {
    if (isLockState || isPausing) return LogicStateUpdateFlag::none;
    const LogicStateUpdateFlag result =
        AutoWork::WalkTo(*host, destination, kTalkingRange, CPlayerEntity::kDefaultFindPathTimes);
    if (result != LogicStateUpdateFlag::finished) return result;
    host->StopWalking();  // an earlier walk may lead past the NPC
    if (openTalk && targetNpc) targetNpc->TryOpenTalkDialog();
    return result;
}

}  // namespace tyrsk
