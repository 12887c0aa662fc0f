#pragma once

#include <cstdint>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "Zevrin.CoreModule/OrderedMap.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "engine/scene/Math.h"
#include "gameBase/Prelude.h"

namespace config {
struct MonsterTmpl;
}

namespace tyrsk {

class GameScene;

/// Finds the places of a kind of monster: a hunting point on this map, or a posthouse on another map.
class GameMonsterFinder : public Singleton<GameMonsterFinder> {
public:
    /// The hunting points of one kind of monster, by posthouse. The two random functions return a posthouse id, or 0 if
    /// there is none.
    class ShortcutPath {
    public:
        void AddPoint(int32_t posthouseId, int32_t x, int32_t z);
        /// Sets `point` to zero when it returns 0. `scene` may be null in both functions.
        int32_t RandomPointInScene(const GameScene* scene, Vec3& point);
        int32_t RandomOtherScenePosthouse(const GameScene* scene) const;

    private:
        /// Moves the hunting points on that map to walkable ground. Does so only once for each map.
        void TryAdjustScenePoints(const GameScene& scene);

        OrderedMap<int32_t, std::vector<Vec3>> points;
        std::unordered_set<int32_t> hadAdjustPointsScene;
    };

    /// Returns null without a template, or if the template has no usable points.
    ShortcutPath* TryGetMonsterShortcutPaths(const config::MonsterTmpl* tmpl);
    /// Returns a posthouse near monsters that the quest still needs, or 0. Prefers one on this map, and sets `point` to
    /// a hunting point only then. Otherwise sets `point` to zero.
    int32_t RandomQuestMonsterPosition(int32_t questId, Vec3& point);

private:
    std::unordered_map<int32_t, std::optional<ShortcutPath>> monsterShortcutPaths;
};

}  // namespace tyrsk
