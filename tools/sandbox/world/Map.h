#pragma once

#include <map>

#include "gameBase/tilemap/TilemapFile.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "sandbox/world/Creature.h"

namespace sandbox {

/// A posthouse id is its map's id times this, plus its number on that map.
constexpr int32_t kPostsOnMap = 1000;

/// One map and all that stands on it. Everyone on a map sees the whole of it.
class Map : public States {
public:
    /// A place that leads to a posthouse.
    struct Trigger {
        int32_t id;
        Point centre, size;
        int32_t post;
    };

    /// Puts the creatures of the file's way points on it.
    Map(const config::SceneTmpl& tmpl, TilemapFile file);

    int32_t Id() const { return tmpl.id; }
    /// Whether the cross server hosts it.
    bool IsCross() const;

    void Add(Unit& unit);
    void Remove(Unit& unit);
    /// In order of arrival. Copy it before a walk that adds or removes units.
    const std::vector<Unit*>& Units() const { return units; }
    Unit* Find(int32_t unitId) const;
    /// The map keeps the creature for good, also while it is off the map.
    Creature& Spawn(const config::MonsterTmpl& kind, Point at);
    /// As Spawn, but the caller adds it to the map.
    Creature& Keep(const config::MonsterTmpl& kind, Point at);
    const std::vector<std::unique_ptr<Creature>>& Creatures() const { return creatures; }

    /// To the players on the map.
    void Broadcast(ConstDataObjectRef message, const Session* except = nullptr) const;

    bool Contains(Point point) const;
    bool IsFree(Point point) const;
    bool IsClear(Point from, Point to) const;
    /// The last free point on the way from one to the other.
    Point Reach(Point from, Point to) const;
    /// A point within `radius` that can be walked to in a straight line.
    Point RandomPointNear(Point centre, float radius) const;
    /// Where a traveller to that posthouse arrives: at the arrival of its number, or else at `birth`.
    Point Post(int32_t post) const;

    const config::SceneTmpl& tmpl;
    /// Of a family's home: the `Template` that clients are told to load.
    uint8_t homeModel = 0;
    Point birth{};
    /// Where a guild has built before any player comes.
    Point guildSite{};
    std::vector<Trigger> triggers;
    /// Where villagers walk about.
    std::vector<Point> strolls;

private:
    void Populate(const TilemapObjectData& object);
    float TileSize() const;

    TilemapFile file;
    std::map<int32_t, Point> arrivals;
    std::vector<Unit*> units;
    std::vector<Role*> players;
    std::vector<std::unique_ptr<Creature>> creatures;
};

/// A client has loaded the map, and has been told of its units and triggers.
struct MapEntered {
    Role& role;
    Map& map;
};

/// Raised while the unit is still on the map.
struct LeavingMap {
    Unit& unit;
};

}  // namespace sandbox
