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

/// Says where a kind of monster lives: at a hunting point on this map, or else near a posthouse of another.
class GameMonsterFinder : public Singleton<GameMonsterFinder> {
public:
    /// The hunting points of one kind of monster, by posthouse. Every answer is a posthouse id, or 0 for none.
    class ShortcutPath {
    public:
        void AddPoint(int32_t posthouseId, int32_t x, int32_t z);
        /// `point` is zero when the answer is 0. Both take a null scene.
        int32_t RandomPointInScene(const GameScene* scene, Vec3& point);
        int32_t RandomOtherScenePosthouse(const GameScene* scene) const;

    private:
        /// Moves the points of that map onto walkable ground, once.
        void TryAdjustScenePoints(const GameScene& scene);

        OrderedMap<int32_t, std::vector<Vec3>> points;
        std::unordered_set<int32_t> hadAdjustPointsScene;
    };

    /// Null for no template, or one without usable points.
    ShortcutPath* TryGetMonsterShortcutPaths(const config::MonsterTmpl* tmpl);
    /// A posthouse near monsters that the quest still needs killed, or 0. One on this map is preferred, and only then
    /// is `point` not zero.
    int32_t RandomQuestMonsterPosition(int32_t questId, Vec3& point);

private:
    std::unordered_map<int32_t, std::optional<ShortcutPath>> monsterShortcutPaths;
};

}  // namespace tyrsk
