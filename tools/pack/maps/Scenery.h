#pragma once

#include <map>
#include <span>
#include <string>

#include "engine/scene/Math.h"
#include "pack/SourceFile.h"

namespace pack {

inline constexpr char kSceneryPath[] = "art/scenery.atlas/scenery.sprites";
inline constexpr char kSceneryAtlas[] = "scenery";
inline constexpr char kBuildingsPath[] = "art/icons_atlas_building.atlas/buildings.sprites";

/// A kind of scenery. Its rectangles are in world units, relative to its pivot.
struct SceneryKind {
    std::string name;
    std::string shapes;  ///< the content of its <svg>
    engine::Rect bounds;
    engine::Rect blocks;  ///< the area that nobody can walk on
    bool flat = false;    ///< lies on the ground, below all scenery that stands upright
};

using Scenery = std::map<std::string, SceneryKind>;

Scenery ReadScenery(std::span<const SourceFile* const> files);

}  // namespace pack
