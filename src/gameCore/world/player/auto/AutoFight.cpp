#include "gameCore/world/player/auto/AutoFight.h"

#include "gameBase/net/NetManager.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/tips/GameTextRecords.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameProtocal/tyrsk/Combat.h"

namespace tyrsk {
namespace {

using Flag = LogicStateUpdateFlag;
using IgnoredUnits = IgnoreList<int32_t>;

constexpr float kUnreachableEnemySeconds = 30;
constexpr float kHuntingPlaceRange = 120;
constexpr float kFarEnemyRange = 50;
constexpr float kArrivalRange = 0.5f;

CEntity* FindEnemy(CPlayerEntity& player, float range, IgnoredUnits& ignored) {
    return player.TryAutoSelectEnemyInAutoFight(range, ignored.RemoveExpired(),
                                                GAMECFG::Instance().autoFightExcludeOthersBelongingMonster);
}

void Announce(bool started) {
    if (const auto ui = GameUI::Instance(); ui && ui->textRecords) {
        ui->textRecords->Show(StringConfig::GetValue(started ? "E_Client_31" : "E_Client_32"), false);
    }
    NetManager::Send(NET_SIC_start_hang{.bStart = started});
}

class AutoFightCounterAttack : public AutoCombat {
public:
    using AutoCombat::AutoCombat;

    bool Start() override { return host->TrySetCurrentCounterTarget(); }
};

class AutoFightAttack : public AutoCombat {
public:
    AutoFightAttack(CPlayerEntity* host, IgnoredUnits& ignored) : AutoCombat(host), ignored(ignored) {}

    bool Start() override {
        CEntity* const enemy = FindEnemy(*host, GAMECFG::Instance().autoLockTargetArea, ignored);
        if (enemy) host->SetCurrentTarget(enemy, false);
        return enemy != nullptr;
    }

    Flag Update() override {
        const CEntity* target = host->currentTarget();
        const Flag result = AutoCombat::Update();
        if (target) ignored.GiveUp(target->uid, result, kUnreachableEnemySeconds);
        return result;
    }

private:
    IgnoredUnits& ignored;
};

class AutoFightMoveToArea : public AutoWalk {
public:
    AutoFightMoveToArea(CPlayerEntity* host, IgnoredUnits& ignored)
        : AutoWalk(host, kArrivalRange, kFarFindPathTimes), ignored(ignored) {}

    bool IsCanInterruptedByHighPriorityState() override { return true; }

    bool Start() override {
        if (host->Scene->RandomNextFindMonsterPosition(host->Position(), kHuntingPlaceRange, destination)) return true;
        const CEntity* enemy = FindEnemy(*host, kFarEnemyRange, ignored);
        if (enemy) destination = enemy->Position();
        return enemy != nullptr;
    }

    Flag Update() override {
        const Flag result = AutoWalk::Update();
        if (result == Flag::finished) host->Scene->AddFindMonsterPositionUseTimes(destination);
        return result;
    }

private:
    IgnoredUnits& ignored;
};

}  // namespace

AutoFight::AutoFight(CPlayerEntity* host) : host(host) {
    pickItem = AddWorkState<AutoFightPickItem>(host);
    counterAttack = AddWorkState<AutoFightCounterAttack>(host);
    AddWorkState<AutoFightAttack>(host, ignoreAttackTargets);
    AddWorkState<AutoFightMoveToArea>(host, ignoreAttackTargets);
}

void AutoFight::OnEnter() {
    pickItem->ClearIgnorePickItems();
    // Starts with the monster that the player has selected.
    SetWorkState(host->IsCurrentTargetIsEnemy() ? counterAttack : nullptr);
    Announce(true);
}

Flag AutoFight::OnUpdate(bool isLockState) {
    if (!isLockState && UpdateWorkState() && currentWorkState->IsCanInterruptedByHighPriorityState()) {
        TryEnterHigherPriorityState();
    }
    return Flag::none;
}

void AutoFight::OnExit() {
    SetWorkState(nullptr);
    Announce(false);
}

bool AutoFight::TryEnterHigherPriorityState() {
    for (const auto& state : childStates) {
        if (state.get() == currentWorkState) break;
        if (!state->Start()) continue;
        SetWorkState(state.get());
        return true;
    }
    return false;
}

}  // namespace tyrsk
