#pragma once

#include <vector>

#include "pack/PackStep.h"
#include "pack/maps/MapPlan.h"

namespace pack {

/// The walk grid with its places and triggers, as TilemapFile reads it.
Product TilemapData(const MapPlan& plan);
/// The tiles that TilemapImageRender streams.
std::vector<Product> GroundTiles(const MapPlan& plan);
/// The whole map with its scenery, for the map views.
Product OverviewPicture(const MapPlan& plan);

}  // namespace pack
