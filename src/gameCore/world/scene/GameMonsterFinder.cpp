#include "gameCore/world/scene/GameMonsterFinder.h"

#include <algorithm>
#include <array>

#include "Zevrin.CoreModule/Logger.h"
#include "gameConfigs/tables/MonsterTmpl.h"
#include "gameConfigs/tables/QuestTmpl.h"
#include "gameCore/data/regions/QuestRegion.h"
#include "gameCore/world/scene/GameScene.h"

namespace tyrsk {
namespace {

constexpr size_t kMaxQuestMonsterKinds = 6;
constexpr float kSnapDistance = 5;

/// Each posthouse draws a random number, and the highest number wins.
int32_t DrawLot() {
    return Random::Range(1, 101);
}

}  // namespace

void GameMonsterFinder::ShortcutPath::AddPoint(int32_t posthouseId, int32_t x, int32_t z) {
    points[posthouseId].emplace_back(x, 0, z);
}

int32_t GameMonsterFinder::ShortcutPath::RandomPointInScene(const GameScene* scene, Vec3& point) {
    point = Vec3(0);
    if (!scene) return 0;
    TryAdjustScenePoints(*scene);
    int32_t best = 0, result = 0;
    for (const auto& [posthouse, list] : points) {
        if (list.empty() || !scene->ContainsPosthouse(posthouse)) continue;
        const int32_t lot = DrawLot();
        if (lot < best) continue;
        best = lot;
        result = posthouse;
        point = list[lot % list.size()];
    }
    return result;
}

int32_t GameMonsterFinder::ShortcutPath::RandomOtherScenePosthouse(const GameScene* scene) const {
    int32_t best = 0, result = 0;
    for (const auto& [posthouse, list] : points) {
        if (scene && scene->ContainsPosthouse(posthouse)) continue;
        const int32_t lot = DrawLot();
        if (lot < best) continue;
        best = lot;
        result = posthouse;
    }
    return result;
}

void GameMonsterFinder::ShortcutPath::TryAdjustScenePoints(const GameScene& scene) {
    if (!hadAdjustPointsScene.insert(scene.SceneMapId).second) return;
    for (auto& [posthouse, list] : points) {
        if (scene.ContainsPosthouse(posthouse)) scene.ModifyGroundPositions(list, kSnapDistance);
    }
}

GameMonsterFinder::ShortcutPath* GameMonsterFinder::TryGetMonsterShortcutPaths(const config::MonsterTmpl* tmpl) {
    if (!tmpl) return nullptr;
    const auto [entry, isNew] = monsterShortcutPaths.try_emplace(tmpl->id);
    std::optional<ShortcutPath>& path = entry->second;
    const std::vector<int32_t>& triples = tmpl->monsterPointId;
    if (isNew && triples.size() % 3 != 0) {
        Logger::Error("monsterPoints[{0}] error! len = {1}", tmpl->id, triples.size());
    } else if (isNew && !triples.empty()) {
        path.emplace();
        for (size_t i = 0; i < triples.size(); i += 3) path->AddPoint(triples[i], triples[i + 1], triples[i + 2]);
    }
    return path ? &*path : nullptr;
}

int32_t GameMonsterFinder::RandomQuestMonsterPosition(int32_t questId, Vec3& point) {
    point = Vec3(0);
    const auto* quest = config::QuestTmpl::Find(questId);
    std::array<int32_t, kMaxQuestMonsterKinds> needed{};
    if (!quest || !Cache<QuestRegion>().TryGetQuestNeedKillMonsterNum(*quest, needed)) return 0;

    const GameScene* scene = GameScene::Current();
    int32_t elsewhere = 0;
    for (size_t i = 0; i < std::min(quest->monsterId.size(), needed.size()); ++i) {
        if (needed[i] <= 0) continue;
        ShortcutPath* path = TryGetMonsterShortcutPaths(config::MonsterTmpl::Find(quest->monsterId[i]));
        if (!path) continue;
        if (const int32_t here = path->RandomPointInScene(scene, point)) return here;
        if (elsewhere == 0) elsewhere = path->RandomOtherScenePosthouse(scene);
    }
    return elsewhere;
}

}  // namespace tyrsk
