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

/// A kind of thing that stands on maps. Its rectangles are in world units from its pivot.
struct SceneryKind {
    std::string name;
    std::string shapes;  ///< what its <svg> holds
    engine::Rect bounds;
    engine::Rect blocks;  ///< where nobody walks
    bool flat = false;    ///< it lies on the ground, beneath all that stands
};

using Scenery = std::map<std::string, SceneryKind>;

Scenery ReadScenery(std::span<const SourceFile* const> files);

}  // namespace pack
