#include "gameCore/world/player/auto/AutoQuest.h"

#include <limits>
#include <set>
#include <utility>

#include "Zevrin.CoreModule/Format.h"
#include "gameConfigs/GAMECFG.h"
#include "gameConfigs/StringConfig.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/data/regions/RoleRegion.h"
#include "gameCore/ui/GameUI.h"
#include "gameCore/ui/dialogs/Waitting.h"
#include "gameCore/ui/tips/Tip.h"
#include "gameCore/world/scene/GameMonsterFinder.h"
#include "gameCore/world/scene/GameScene.h"
#include "gameCore/world/scene/tilemap/GameTilemap.h"

namespace tyrsk {
namespace {

using namespace Constants;

constexpr float kHuntingPointRange = 0.5f;
constexpr float kGatherRange = 0.8f;
/// For this many seconds, the quest does not select the same monster again.
constexpr float kSameMonsterSeconds = 5;
constexpr const char* kDetailView = "NpcQuestDetailView";

/// A sub-state that walks somewhere, or pauses the quest after it has opened a view or requested a journey.
class QuestWalk : public AutoWalk {
public:
    QuestWalk(CPlayerEntity* host, AutoQuest& autoQuest, float areaRange = GAMECFG::Instance().npcExchangeDistance)
        : AutoWalk(host, areaRange, CPlayerEntity::kDefaultFindPathTimes), autoQuest(autoQuest) {}

    LogicStateUpdateFlag Update() override {
        if (IsGivenUp(destination)) return LogicStateUpdateFlag::invalidPath;
        const LogicStateUpdateFlag result = AutoWalk::Update();
        autoQuest.unreachableCells.GiveUp(CellAt(destination), result, kUnreachableItemSeconds);
        return result;
    }

protected:
    /// Whether a recent search found no way to this point. A failed search takes the longest, so it must not run in
    /// every frame.
    bool IsGivenUp(const Vec3& point) const {
        return autoQuest.unreachableCells.RemoveExpired()->contains(CellAt(point));
    }
    const config::QuestTmpl& Quest() const { return *autoQuest.questTmpl; }
    std::string WithQuestId(std::string_view view) const { return Format("{0}:{1}", view, Quest().id); }

    /// Pauses the quest and ends the current walk, which would otherwise continue.
    void Pause() {
        host->StopWalking();
        autoQuest.isPausing = true;
    }

    void Travel(int32_t posthouseId) {
        Pause();
        destination = host->Position();
        host->TryRequestPosthouseTeleport(0, posthouseId);
    }

    /// Starts the way to the NPC, or opens the view if the player is already there or `npcTmplId` is 0. While the NPC
    /// is missing, this runs again in every frame, because the server may announce the NPC long after the map has
    /// loaded.
    void Visit(int32_t npcTmplId, int32_t posthouseId, const std::string& viewNameAndParam) {
        destination = host->Position();
        const CEntity* npc = npcTmplId != 0 ? host->Scene->FindNpcByNpcTmplId(npcTmplId) : nullptr;
        if (npcTmplId == 0 || (npc && host->IsUnitInAreaRange(areaRange, npc))) {
            Pause();
            GameUI::Open(viewNameAndParam);
        } else if (npc) {
            destination = npc->Position();
        } else if (posthouseId != 0 && !host->Scene->ContainsPosthouse(posthouseId)) {
            Travel(posthouseId);
        } else if ((posthouseId == 0 || Time::Real() > autoQuest.firstStart + Waitting::kSilenceSeconds) &&
                   !std::exchange(autoQuest.hasToldOfAbsence, true)) {
            Tip::Show(StringConfig::GetValue("E_QuestC_12"));
        }
    }

    AutoQuest& autoQuest;

private:
    int32_t CellAt(const Vec3& point) const {
        const GameTilemap* grid = host->WalkGrid();
        return grid ? grid->GetGridIndex(grid->GetGridCoord(point)) : 0;
    }
};

class AutoQuestAccept : public QuestWalk {
public:
    using QuestWalk::QuestWalk;

    bool Start() override {
        if (autoQuest.questState != kQuestState_canAccept) return false;
        const config::QuestTmpl& quest = Quest();
        const bool hasOwnView =
            quest.receiveNpcId == 0 && quest.questType == QuestRegion::kRewardQuestType && !quest.openUi.empty();
        Visit(quest.receiveNpcId, quest.sceneMoveId, hasOwnView ? quest.openUi : WithQuestId(kDetailView));
        return true;
    }
};

class AutoQuestFinish : public QuestWalk {
public:
    using QuestWalk::QuestWalk;

    bool Start() override {
        if (autoQuest.questState != kQuestState_canFinish) return false;
        const config::QuestTmpl& quest = Quest();
        Visit(quest.CompleteNpcId, quest.sceneMoveId2, WithQuestId(quest.openUi.empty() ? kDetailView : quest.openUi));
        return true;
    }
};

/// Whether the player gathers this unit with a skill that the unit lends, instead of fighting it.
bool IsToBeGathered(const CEntity& unit) {
    const config::MonsterTmpl* tmpl = unit.IsMonster() && !unit.Dead() ? unit.monsterTmpl : nullptr;
    if (!tmpl || tmpl->bindingSkill == 0) return false;
    if (unit.monsterHost != 0 && unit.monsterHost != Cache<RoleRegion>().playerRoleId()) return false;
    return unit.IsInteractiveElements() || !unit.IsCanbePlayerAutoSelectEnemy();
}

/// Walks to a resource that the quest needs, and stops next to it, because the player can use the gathering skill only
/// there.
class AutoQuestGather : public QuestWalk {
public:
    AutoQuestGather(CPlayerEntity* host, AutoQuest& autoQuest) : QuestWalk(host, autoQuest, kGatherRange) {}

    bool Start() override {
        if (autoQuest.questState != kQuestState_progressing) return false;
        const CEntity* resource = NearestResource();
        if (!resource) return false;
        resourceId = resource->uid;
        destination = resource->Position();
        return true;
    }

    // Also ends when another player has taken the resource, or when the quest needs no more resources.
    LogicStateUpdateFlag Update() override {
        const CEntity* resource = GameScene::FindUnit(resourceId);
        if (autoQuest.questState != kQuestState_progressing || !resource || !IsToBeGathered(*resource))
            return LogicStateUpdateFlag::finished;
        return QuestWalk::Update();
    }

private:
    const CEntity* NearestResource() {
        std::set<int32_t> needed;
        Cache<QuestRegion>().TryGetQuestNeedKillMonsters(Quest(), needed);
        const CEntity* nearest = nullptr;
        float nearestDistance = std::numeric_limits<float>::infinity();
        for (const auto& [id, unit] : host->Scene->unitsDic) {
            if (!unit || !IsToBeGathered(*unit) || !needed.contains(unit->monsterTmpl->id)) continue;
            if (IsGivenUp(unit->Position())) continue;
            const float distance = glm::length(host->GetDistanceTo(unit->Position()));
            if (distance >= nearestDistance) continue;
            nearest = unit.Get();
            nearestDistance = distance;
        }
        return nearest;
    }

    int32_t resourceId = 0;
};

class AutoQuestMoveToArea : public QuestWalk {
public:
    AutoQuestMoveToArea(CPlayerEntity* host, AutoQuest& autoQuest) : QuestWalk(host, autoQuest, kHuntingPointRange) {}

    bool Start() override {
        if (autoQuest.questState != kQuestState_progressing) return false;
        Vec3 point{};
        const int32_t posthouseId = GameMonsterFinder::Instance().RandomQuestMonsterPosition(Quest().id, point);
        if (posthouseId == 0) {
            Tip::Show(StringConfig::GetValue("E_QuestC_1"));
            Pause();
        } else if (host->Scene->ContainsPosthouse(posthouseId)) {
            destination = point;
        } else {
            Travel(posthouseId);
        }
        return posthouseId != 0;
    }

    // Also ends when the quest needs no more monsters. The last kill may be a disciple's, or may be counted late.
    LogicStateUpdateFlag Update() override {
        return autoQuest.questState == kQuestState_progressing ? QuestWalk::Update() : LogicStateUpdateFlag::finished;
    }
};

class AutoQuestPickItem : public AutoFightPickItem {
public:
    AutoQuestPickItem(CPlayerEntity* host, const AutoQuest& autoQuest)
        : AutoFightPickItem(host), autoQuest(autoQuest) {}

    bool Start() override {
        const uint8_t state = autoQuest.questState;
        return (state == kQuestState_progressing || state == kQuestState_canFinish) && AutoFightPickItem::Start();
    }

private:
    const AutoQuest& autoQuest;
};

/// Fights ordinary monsters nearby, even if the quest does not need them.
class AutoQuestAttack : public AutoCombat {
public:
    AutoQuestAttack(CPlayerEntity* host, const AutoQuest& autoQuest) : AutoCombat(host), autoQuest(autoQuest) {}

    bool Start() override { return autoQuest.questState == kQuestState_progressing && SelectMonster(); }

protected:
    virtual bool SelectMonster() { return SelectAmong(nullptr); }
    bool SelectAmong(const CPlayerEntity::TemplateIds* kinds) {
        return host->TryAutoSelectNextMonsterEnemyTarget(kSameMonsterSeconds, kinds, true, true);
    }

    const AutoQuest& autoQuest;
};

/// Fights a monster that the quest still needs.
class AutoQuestFightAttack : public AutoQuestAttack {
public:
    using AutoQuestAttack::AutoQuestAttack;

private:
    bool SelectMonster() override {
        std::set<int32_t> needed;
        if (!Cache<QuestRegion>().TryGetQuestNeedKillMonsters(*autoQuest.questTmpl, needed)) return false;
        const CPlayerEntity::TemplateIds kinds(needed.begin(), needed.end());
        return SelectAmong(&kinds);
    }
};

}  // namespace

AutoQuest::AutoQuest(CPlayerEntity* host) {
    AddWorkState<AutoQuestAccept>(host, *this);
    AddWorkState<AutoQuestPickItem>(host, *this);
    AddWorkState<AutoQuestFinish>(host, *this);
    AddWorkState<AutoQuestFightAttack>(host, *this);
    AddWorkState<AutoQuestGather>(host, *this);
    AddWorkState<AutoQuestMoveToArea>(host, *this);
    AddWorkState<AutoQuestAttack>(host, *this);
}

void AutoQuest::InitQuest(const config::QuestTmpl* quest_tmpl) {
    questTmpl = quest_tmpl;
    questState = kQuestState_canAccept;
    isPausing = false;
    hasToldOfAbsence = false;
    unreachableCells.Clear();
    SetWorkState(nullptr);
}

LogicStateUpdateFlag AutoQuest::OnUpdate(bool isLockState) {
    if (isLockState || isPausing) return LogicStateUpdateFlag::none;
    const uint8_t before = std::exchange(questState, Cache<QuestRegion>().GetQuestState(*questTmpl));
    const bool wasHeld = before == kQuestState_progressing || before == kQuestState_canFinish;
    // The player has abandoned the quest in the meantime, so it must not be accepted again.
    if (wasHeld && questState == kQuestState_canAccept) return LogicStateUpdateFlag::finished;
    if (!currentWorkState || currentWorkState->Update() != LogicStateUpdateFlag::none) {
        // Unlike in the other automations, the last sub-state continues when no sub-state can start.
        if (Workable* next = SelectNextWorkState()) SetWorkState(next);
    }
    return LogicStateUpdateFlag::none;
}

}  // namespace tyrsk
